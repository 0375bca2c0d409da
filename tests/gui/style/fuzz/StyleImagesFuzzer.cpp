/*
 * Feeds arbitrary bytes as XML to the classes that read and paint the images of panels, trackers
 * and rotators. Input that doesn't parse ends the run early, and the rest is read by all three in
 * turn, whatever the section is called.
 */
#include "core/MGuard.h"
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/style/MStyleFiles.h"
#include "gui/style/images/MControlImages.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"

namespace {

template <typename Images>
void ReadAndPaint(const MXMLElement& section, const MStyleSource& source, auto paint)
{
    // Reading and painting share one guard, so nothing is painted from images whose Read has
    // thrown.
    MGuard("", [&] {
        Images images;
        images.Read(section, source);
        for (const int side : { 3, 24 }) {
            const MControlLook control{ .caption = MCaptionType::Small,
                .size = { 2 * side, side },
                .state = { .clicked = side == 3 },
                .valueButton = true,
                .range = { 0.2, 0.7 } };
            MBitmap bitmap(control.size, MBitmap::Kind::Surface);
            MDrawerToMBitmap drawer(bitmap);
            (images.*paint)(control, drawer);
        }
    });
}

} // namespace

// Style files come from other people. The input is one section of a definition, whose pictures are the built-in ones.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    // Loaded once and kept for all runs, as just the three attributes below change.
    static MResourceTable resources = MStyleFiles::LoadBuiltIn();
    MXMLElement section;
    MMemoryStream text(MData::Refer(bytes, int(size)));
    if (!MGuard("", false, [&] { return MXMLParser::ParseStream(section, text); }))
        return 0;
    // These belong to the root of a definition, which the input lacks, so they are taken from the
    // section. Writing "1" where one is absent keeps the value of an earlier input from staying
    // behind.
    for (const char* name : { "ResizeX", "ResizeY", "scaleall" })
        resources.GetIndex().SetAttribute(name, section.GetAttribute(name, "1"));

    const MStyleSource source(resources);
    ReadAndPaint<MPanelImages>(section, source, &MPanelImages::Paint);
    ReadAndPaint<MTrackerImages>(section, source, &MTrackerImages::Paint);
    ReadAndPaint<MRotatorImages>(section, source, &MRotatorImages::PaintRotator);
    return 0;
}
