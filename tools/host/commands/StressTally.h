#pragma once

#include <algorithm>
#include <array>
#include <cmath>

namespace host {

// Counts of late and silent blocks, kept separately for those that began while the state of their own instance, or of
// another one, was being saved or loaded.
struct StressTally {
    enum During { other, saving, loading, savingOther, loadingOther };

    struct Count {
        long long blocks = 0;
        long long late = 0;
        long long silent = 0;
        double slowest = 0;
    };

    std::array<Count, 5> counts;

    void Add(const StressTally& tally)
    {
        for (std::size_t i = 0; i < counts.size(); ++i) {
            counts[i].blocks += tally.counts[i].blocks;
            counts[i].late += tally.counts[i].late;
            counts[i].silent += tally.counts[i].silent;
            counts[i].slowest = std::max(counts[i].slowest, tally.counts[i].slowest);
        }
    }

    // Estimates how many blocks were spoilt by state calls. A busy machine delays blocks and state calls alike, so only
    // what happens to an instance more often than to the others at the same time, beyond chance, is counted.
    long long Caused(During during, long long Count::*kind) const
    {
        const Count &usual = counts[during == saving ? savingOther : loadingOther], &tried = counts[during];
        const double rate = static_cast<double>(usual.*kind) / static_cast<double>(std::max(1LL, usual.blocks));
        const double expected = rate * static_cast<double>(tried.blocks);
        const double beyond = static_cast<double>(tried.*kind) - expected;
        return beyond > 3 * std::sqrt(expected + 1) ? std::llround(beyond) : 0;
    }
};

} // namespace host
