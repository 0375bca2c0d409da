#include "core/MException.h"
#include "gui/text/MContentData.h"
#include "gui/text/Markup.h"
#include "tests/support/gui/MTextTestDrawer.h"

// Markup raises or can be measured and painted in any room; as a name, escaped, it never raises.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    static MTextTestDrawer drawer({ 120, 60 });
    drawer.records = false;
    MString markup;
    for (std::size_t i = 0; i < size; ++i)
        markup += char16_t(bytes[i]);
    MContentData::FromStml(EscapeMarkup(markup));

    MContentData content;
    try {
        content = MContentData::FromStml(markup, MStdBitmap::Yes);
    } catch (const MException&) {
        return 0;
    }
    content.Measure(drawer);
    content.Paint(drawer, { 0, 0, 120, 60 });
    content.alignment = MAlignment::Center;
    content.Paint(drawer, { 3, 3, int(size % 50), 20 });
    return 0;
}
