#include "tests/support/gui/MLiveWindowTest.h"

TEST_F(MLiveWindowTest, AnalyzerSettings)
{
    ExpectStaysLive([&] { Click(Find("Settings")); }, Kind::Modal);
}
