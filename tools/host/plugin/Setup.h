/*
 * Carries the host's choice of rate, block limit and side chain to Plugin::Start.
 */
#pragma once

namespace host {

struct Setup {
    double rate = 48000;
    int largestBlock = 512;
    bool sideChain = false;
};

} // namespace host
