#include "platform/os/win32/WindowsHeader.h"
#include "platform/os/win32/WindowsPath.h"
#include "tests/presets/Support.h"

#include <thread>

// Virus scanners and backup programs keep a new file to themselves for a moment.
TEST_F(Presets, AreAddedAsSoonAsAnotherProgramHasReadTheLibrary)
{
    Add("A", "1");
    Instance newer; // has yet to read the library
    for (Instance* instance : { static_cast<Instance*>(this), &newer }) {
        const HANDLE reading
            = CreateFileW(ToWindowsPath(path.ToU16()).c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);
        ASSERT_NE(reading, INVALID_HANDLE_VALUE);
        const std::jthread scanner([&] {
            Sleep(600);
            CloseHandle(reading);
        });
        EXPECT_EQ(GetError([&] { instance->Add("B", "2"); }), "");
    }
    EXPECT_EQ(Describe(), "A=1 B=2 B=2");
}
