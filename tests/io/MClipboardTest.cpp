#include "io/MMemoryClipboard.h"
#include "tests/io/Support.h"

TEST(MClipboard, CarriesDocumentsUnderTheirFormat)
{
    MMemoryClipboard clipboard;
    clipboard.SetDocument("EqBand", Parse("<point name=\"B\xC3\xA4ss\"><curve/></point>"));
    EXPECT_THROW(clipboard.GetDocument("CorvaneColor"), MException);

    MData padded = clipboard.GetData("EqBand");
    EXPECT_THAT(std::string(padded.Span().begin(), padded.Span().end()), testing::HasSubstr(">\n\t<curve/>\n"));
    padded.Resize(padded.Size() + 13); // as the system may hand it back
    clipboard.SetData("EqBand", padded);
    EXPECT_EQ(Write(clipboard.GetDocument("EqBand")), "<point name=\"B\xC3\xA4ss\"><curve/></point>");

    clipboard.SetText("1 kHz");
    EXPECT_THROW(clipboard.GetDocument("EqBand"), MException);
}
