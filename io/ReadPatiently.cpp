#include "io/ReadPatiently.h"

#include "core/MException.h"
#include "core/threads/MThread.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"

MData ReadPatiently(const MString& path, int patience)
{
    constexpr int pause = 20; // milliseconds
    for (int triesLeft = patience / pause;; --triesLeft) {
        try {
            MMemoryStream bytes;
            MStdFileStream(path, MFileMode::Read).CopyTo(bytes);
            return bytes.GetData();
        } catch (const MException&) {
            if (triesLeft == 0)
                throw;
        }
        MThread::Sleep(pause);
    }
}
