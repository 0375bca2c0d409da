#include "platform/os/MFileSystem.h"
#include "tests/hosts/vst2/Support.h"
#include "tests/hosts/vst3/Support.h"

#include <cmath>
#include <cstdlib>

namespace {

void Require(bool condition)
{
    if (!condition)
        std::abort();
}

template <typename Instance>
void Play(const Instance& plugin)
{
    for (int block = 0; block < 3; ++block)
        Require(std::isfinite(plugin.Play(0.5f)));
}

// A state that is refused changes nothing; one that loads sounds, and can be saved and loaded again.
template <typename Instance>
bool Load(const Instance& plugin, std::string_view state)
{
    static const std::string fresh = plugin.Save();
    if (!plugin.Load(state)) {
        Require(plugin.Save() == fresh);
        return false;
    }
    Play(plugin);
    Require(plugin.Load(plugin.Save()));
    return true;
}

} // namespace

// States as projects hold them, through either format.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    // Where nothing can be read or made: no default settings.
    static const std::u16string noUser = u"/dev/null";
    MFileSystem::ReplaceUserData(&noUser);

    const std::string_view state(reinterpret_cast<const char*>(data), size);
    if (size % 2 == 0) {
        Load(Vst3Instance(), state);
    } else if (const Vst2Instance plugin; Load(plugin, state)) {
        // Plays the controllers that the state has set up, and chooses one of its snapshots.
        plugin.SendMIDI(0xB0, 7, 100);
        plugin.SendMIDI(0x90, 60, 100);
        Play(plugin);
        plugin.SendMIDI(0xC0, 1);
        Play(plugin);
    }
    return 0;
}
