#pragma once

#include "gui/documentation/MPageImages.h"
#include "gui/raster/MBitmap.h"

class MCaptionButton;
class MControl;
class MStream;
class MXMLElement;
struct MDocumentationSources;

// The parts of a page that come from one window's controls: their help as HTML, with pictures cut from a screenshot.
class MDocumentationGenerator {
public:
    MDocumentationGenerator(MControl& window, MStream& page, MPageImages& images, const MDocumentationSources& sources);

    // The control, its caption buttons, and then all that is visible in it.
    void WriteControlPage(const MControl& control);
    // How each kind of control on those pages is used. A window that another one owns leaves this to its owner.
    void WriteControlSpecification();

private:
    MString FindHeading(const MControl& control, const MString& info) const;
    void WriteSection(const MControl& control, const MString& info);
    void WriteCaptionButton(const MCaptionButton& button);
    void NoteControlType(const MControl& control, const MXMLElement& help);

    // Both return an <img> tag. SaveControlImage returns nothing for a control that isn't in view.
    MString SaveControlImage(
        const MControl& control, const char* attributes = "", MPageImages::Place place = MPageImages::Place::Page);
    MString RenderControlImage(const MCaptionButton& button);

    MStream& page;
    MPageImages& images;
    const MDocumentationSources& sources;
    const MBitmap screenshot;
    const bool hasSpecification;
    std::map<std::u16string, MString> controlTypes; // their sections, by the lower case of their names
};
