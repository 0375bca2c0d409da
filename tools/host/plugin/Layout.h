#pragma once

namespace host {

// Audio channels of a plugin.
struct Layout {
    int input = 0;
    int sideChain = 0;
    int output = 0;
};

} // namespace host
