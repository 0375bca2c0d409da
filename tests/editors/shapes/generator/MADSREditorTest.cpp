/*
 * Checks that an envelope loaded from outside shows in the controls without a notification, while
 * one wheel step by the user changes the envelope and notifies once. Counting begins before the
 * load, so a notification from loading would show.
 */
#include "editors/shapes/generator/MADSREditor.h"

#include "gui/values/MControlValue.h"
#include "gui/window/Rules.h"
#include "tests/editors/shapes/MShapesTest.h"

using ADSREditor = MShapesTest<MADSR>;

TEST_F(ADSREditor, FollowsItsEnvelopeAndAnnouncesOnlyTheUsersChanges)
{
    auto& editor = window.AddClient<MADSREditor>("editor", live);
    int announced = 0;
    On(editor, editor.onNotify, [&] { ++announced; });
    Open(window);

    MADSR loaded;
    loaded.sustain = 0.25;
    Load(loaded);
    auto& sustain = Find<MControlValue>("Sustain");
    EXPECT_EQ(sustain.GetValue()->GetNormalized(), 0.25);
    EXPECT_EQ(announced, 0);

    Wheel(sustain, 1);
    EXPECT_GT(record.sustain, 0.25);
    EXPECT_EQ(announced, 1);
}
