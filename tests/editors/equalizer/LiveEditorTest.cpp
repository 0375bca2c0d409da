#include "tests/support/gui/MLiveWindowTest.h"

TEST_F(MLiveWindowTest, Editor)
{
    ExpectStaysLive();
}
