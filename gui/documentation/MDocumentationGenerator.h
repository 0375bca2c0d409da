#pragma once

#include "gui/documentation/MPageImages.h"
#include "gui/raster/MBitmap.h"

class MCaptionButton;
class MControl;
class MStream;
class MXMLElement;
struct MDocumentationSources;

// Writes the sections of a page that describe one window's controls: their help as HTML, with pictures cut from a
// screenshot.
class MDocumentationGenerator {
public:
    MDocumentationGenerator(MControl& window, MStream& page, MPageImages& images, const MDocumentationSources& sources);

    // Writes the sections of the control, of its caption buttons, and of all its visible descendants.
    void WriteControlPage(const MControl& control);
    // Writes how to use each kind of control that WriteControlPage has met. For a window that has an owner it writes
    // nothing, since the owner's page explains them.
    void WriteControlSpecification();

private:
    MString FindHeading(const MControl& control, const MString& info) const;
    void WriteSection(const MControl& control, const MString& info);
    void WriteCaptionButton(const MCaptionButton& button);
    void NoteControlType(const MControl& control, const MXMLElement& help);

    // Saves a picture and returns its <img> tag. SaveControlImage returns nothing for a control that is out of view.
    MString SaveControlImage(
        const MControl& control, const char* attributes = "", MPageImages::Place place = MPageImages::Place::Page);
    MString RenderControlImage(const MCaptionButton& button);

    MStream& page;
    MPageImages& images;
    const MDocumentationSources& sources;
    const MBitmap screenshot;
    const bool hasSpecification;
    std::map<std::u16string, MString> controlTypes; // the section of each kind, by its name in lower case
};
