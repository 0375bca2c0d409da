#pragma once

#include "core/MData.h"
#include "gui/draw/MFontDescriptor.h"
#include "gui/draw/MFontGlyph.h"
#include "io/MStdFileStream.h"

#include <optional>

struct FT_LibraryRec_;
struct FT_FaceRec_;
struct FT_StreamRec_;

// The first face of a font file, opened by FreeType: the one place that calls it. Every face has a FreeType library of
// its own, which costs microseconds, so that nothing is left to share between editors or to close at unloading.
class MFontFace {
public:
    // Raises for data that is no font.
    explicit MFontFace(MData data);
    explicit MFontFace(const MString& path);
    MFontFace(const MFontFace&) = delete;
    MFontFace& operator=(const MFontFace&) = delete;
    ~MFontFace();

    // Empty when the face has no family name.
    MString GetName() const;
    MFontStyle GetStyle() const;

    // Imitates bold or italic, in addition to what is imitated already.
    void Imitate(MFontStyle style);

    struct Metrics {
        int ascent = 0;
        int descent = 0;
        int lineHeight = 0;
    };
    // Nothing when the face refuses the size.
    std::optional<Metrics> SetSize(double height, double width);

    MFontGlyph RenderGlyph(char16_t character);

private:
    struct CloseLibrary {
        void operator()(FT_LibraryRec_*) const;
    };

    void Open();

    // FreeType reads from `data` or `file` for as long as the face lives. The face is freed along with `library`.
    MData data;
    MStdFileStream file;
    std::unique_ptr<FT_StreamRec_> stream;
    std::unique_ptr<FT_LibraryRec_, CloseLibrary> library;
    FT_FaceRec_* face = nullptr;
    MFontStyle imitated;
};
