#pragma once

#include <cstdint>

namespace host {

struct ParameterChange {
    int offset = 0; // in the block, in samples
    std::uint32_t id = 0;
    double value = 0;
};

} // namespace host
