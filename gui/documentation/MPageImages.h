#pragma once

#include "core/text/MString.h"

#include <map>

class MBitmap;

// The pictures of one generated page, in the folder "images" beside it. Other pages and the user have pictures there
// too. So each page lists its own in comments, and only those are replaced or deleted when it is written again.
class MPageImages {
public:
    // Reads the list of the page that is about to be replaced.
    explicit MPageImages(const MString& pagePath);
    // Deletes what no page lists: after Commit the former pictures, otherwise the new ones.
    ~MPageImages();
    MPageImages(const MPageImages&) = delete;
    MPageImages& operator=(const MPageImages&) = delete;

    enum class Place { Page, ControlTypes };
    // Under a free name that is made from the title, which may be any text. Returns the address, as seen from the page.
    MString Save(const MBitmap& picture, const MString& title, Place place);

    MString GetList() const; // for the page
    void Commit() { isCommitted = true; } // once that is in its place

private:
    using Addresses = std::map<std::u16string, MString>; // by their lower case

    MString FindFreeAddress(const MString& stem) const;

    const MString pageFolder;
    Addresses former, saved;
    bool isCommitted = false;
};
