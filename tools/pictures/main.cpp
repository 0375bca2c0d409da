/*
 * Writes registered pictures as PNG files into a folder. main picks them by the start of their
 * names and counts them, while Save draws and stores one. An MException from a picture ends in
 * Save as a message and false, so the remaining pictures still get their turn.
 */
#include "core/MException.h"
#include "core/text/UTF8.h"
#include "gui/draw/ImageFiles.h"
#include "io/MStdFileStream.h"
#include "tools/pictures/MPicture.h"

#include <cstdio>

namespace {

bool Save(const MPicture::Draw& draw, const std::string& path)
{
    try {
        const MBitmap picture = draw();
        MStdFileStream file(
            FromUTF8({ reinterpret_cast<const unsigned char*>(path.data()), path.size() }), MFileMode::Create);
        SaveToPNG(picture, file);
        // Closed before the path is printed, so that standard output lists finished files.
        file.Close();
        std::puts(path.c_str());
        return true;
    } catch (const MException& error) {
        std::fprintf(stderr, "%s: %s\n", path.c_str(), ToUTF8(error.GetMessage()).c_str());
        return false;
    }
}

} // namespace

// Usage: pictures FOLDER [START-OF-NAME]
int main(int count, char** arguments)
{
    const std::string folder = count > 1 ? arguments[1] : ".";
    const std::string wanted = count > 2 ? arguments[2] : "";
    int found = 0, saved = 0;
    for (const auto& [name, draw] : MPicture::GetAll())
        if (name.starts_with(wanted)) {
            ++found;
            saved += Save(draw, folder + "/" + name + ".png");
        }

    if (found == 0) {
        std::fprintf(stderr, "No picture's name starts with %s. There are:\n", wanted.c_str());
        for (const auto& [name, draw] : MPicture::GetAll())
            std::fprintf(stderr, "    %s\n", name.c_str());
    }
    // Finding nothing is a failure as well: 3 found and 2 saved give 1, and so do 0 and 0.
    return found > 0 && saved == found ? 0 : 1;
}
