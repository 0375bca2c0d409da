#pragma once

#include "tools/host/screen/Geometry.h"

#include <cstdint>
#include <filesystem>
#include <vector>

namespace host {

struct Picture {
    Size size;
    std::vector<std::uint32_t> pixels; // 0xFFRRGGBB, row after row from the top

    void SaveAsPng(const std::filesystem::path& file) const;
};

} // namespace host
