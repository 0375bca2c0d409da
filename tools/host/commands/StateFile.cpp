/*
 * Copies a plugin's state to and from a file byte for byte, in binary mode so that no line ends
 * are translated.
 */
#include "tools/host/commands/StateFile.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace host {

Plugin::State ReadStateFile(const std::string& file)
{
    std::ifstream stream(std::filesystem::u8path(file), std::ios::binary);
    if (!stream)
        throw std::runtime_error("The file " + file + " can't be read.");
    // Stream buffer iterators skip no white space; the default one marks the end.
    return { std::istreambuf_iterator<char>(stream), {} };
}

void WriteStateFile(const std::string& file, const Plugin::State& state)
{
    std::ofstream stream(std::filesystem::u8path(file), std::ios::binary);
    stream.write(reinterpret_cast<const char*>(state.data()), static_cast<std::streamsize>(state.size()));
    // Buffered bytes may fail to be written as late as here, so the check follows the close.
    stream.close();
    if (!stream)
        throw std::runtime_error("The file " + file + " can't be written.");
}

} // namespace host
