#pragma once

#include "core/text/MString.h"

#include <map>

class MBitmap;

// The pictures of one generated page, in the folder "images" beside it. Other pages and the user keep pictures there
// too, so each page lists its own in HTML comments, and writing it again replaces or deletes only those.
class MPageImages {
public:
    // Reads which pictures the existing page at that path lists.
    explicit MPageImages(const MString& pagePath);
    // Deletes the pictures that are no longer needed: after Commit those of the old page, otherwise the new ones.
    ~MPageImages();
    MPageImages(const MPageImages&) = delete;
    MPageImages& operator=(const MPageImages&) = delete;

    enum class Place { Page, ControlTypes };
    // Saves a picture under an unused file name made from the title, which may be any text. Returns its address
    // relative to the page.
    MString Save(const MBitmap& picture, const MString& title, Place place);

    MString GetList() const; // the comments that list the saved pictures, to be written into the page
    void Commit() { isCommitted = true; } // call it once the new page has replaced the old one

private:
    using Addresses = std::map<std::u16string, MString>; // keyed by the address in lower case

    MString FindFreeAddress(const MString& stem) const;

    const MString pageFolder;
    Addresses former, saved;
    bool isCommitted = false;
};
