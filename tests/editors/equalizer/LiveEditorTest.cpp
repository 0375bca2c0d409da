/*
 * Sets each editor mode in the preferences before ExpectStaysLive runs, so one check covers
 * sliders, knobs and buttons.
 */
#include "plugin/MUserPreferences.h"
#include "tests/support/gui/MLiveWindowTest.h"

class LiveEditorTest : public MLiveWindowTest, public testing::WithParamInterface<MEditorMode> { };

TEST_P(LiveEditorTest, Editor)
{
    MUserPreferences::SetEditorMode(GetParam());
    ExpectStaysLive();
}

INSTANTIATE_TEST_SUITE_P(
    AllModes, LiveEditorTest, testing::Values(MEditorMode::Sliders, MEditorMode::Knobs, MEditorMode::Buttons));
