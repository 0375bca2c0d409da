/*
 * Checks that the vector editor keeps only the direction of what it loads or is clicked at.
 */
#include "editors/shapes/MVector2DEditor.h"

#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MWindowTest.h"

using Vector2DEditor = MWindowTest;

TEST_F(Vector2DEditor, KeepsADirection)
{
    MWindow window;
    auto& editor = window.AddClient<MVector2DEditor>("vector");
    Open(window);

    // The vector 3;4 has the length 5, so it becomes 0.6;0.8.
    MXMLElement description("vector2deditor");
    description.SetAttribute("value", "3;4");
    editor.LoadFromXml(description);
    EXPECT_EQ(editor.GetVector(), (MPointD{ 0.6, 0.8 }));

    const MPoint center = editor.GetClientRect().Center();
    Click({ editor, center + MPoint{ 0, 20 } });
    EXPECT_EQ(editor.GetVector(), (MPointD{ 0, 1 }));
    // The centre has no direction, which gives the zero vector.
    Click({ editor, center });
    EXPECT_EQ(editor.GetVector(), MPointD());
}
