#include "dsp/files/LoadAudioFile.h"

#include "core/MException.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "io/MStdFileStream.h"

namespace {

using Reader = MAudioFileInfo (*)(MStream&);

Reader FindReader(const MString& extension)
{
    if (extension.EqualsNoCase("mp3"))
        return LoadMP3;
    if (extension.EqualsNoCase("flac"))
        return LoadFLAC;
    if (extension.EqualsNoCase("wav"))
        return LoadWAV;
    if (extension.Mid(0, 3).EqualsNoCase("aif"))
        return LoadAIFF;
    if (extension.EqualsNoCase("cvf"))
        return LoadCVF;
    return nullptr;
}

MAudioFileInfo Read(Reader reader, const MString& path)
{
    MStdFileStream stream(path, MFileMode::Read);
    return reader(stream);
}

MAudioFileInfo TryAllReaders(const MString& path)
{
    // MPEG audio has no signature, so it comes last.
    for (const Reader reader : { LoadWAV, LoadAIFF, LoadCVF, LoadFLAC, LoadMP3 }) {
        try {
            return Read(reader, path);
        } catch (const MException&) {
        }
    }
    throw MException(Format(Translate("Unknown audio format {0}."), path));
}

} // namespace

MAudioFileInfo LoadAudioFile(const MString& path)
{
    const Reader reader = FindReader(MFilePath::GetExtension(path));
    MAudioFileInfo sound = reader ? Read(reader, path) : TryAllReaders(path);
    if (sound.GetFrameCount() < 1)
        throw MException(Translate("Empty audio file."));
    return sound;
}
