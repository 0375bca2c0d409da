#pragma once

#include <cstdint>
#include <string>

namespace host {

struct Parameter {
    std::uint32_t id = 0; // VST 2 knows its parameters by their index alone
    std::string name;
    std::string text; // the present value as the plugin writes it
    std::string unit;
    double value = 0; // 0 to 1, as all values here
    double initial = 0;
    int steps = 0;
    bool automatable = false;
};

} // namespace host
