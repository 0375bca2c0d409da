#pragma once

#include <algorithm>
#include <cstdint>

// Hands out room by ratio, one share after the other. What rounding leaves over goes to the later ones, so the shares
// add up to the whole.
struct MShares {
    int room = 0;
    int ratioSum = 0;

    int Peek(int ratio) const { return ratioSum == 0 ? 0 : static_cast<int>(std::int64_t(room) * ratio / ratioSum); }

    int Take(int ratio, int atLeast = 0)
    {
        const int share = std::max(Peek(ratio), atLeast);
        room -= share;
        ratioSum -= ratio;
        return share;
    }

    // Enlarges the room until an item with this ratio would get about `share` pixels.
    void Require(int ratio, int share)
    {
        room = std::max(
            room, static_cast<int>(std::min<std::int64_t>(std::int64_t(share) * ratioSum / ratio, maximalRoom)));
    }

    static constexpr int maximalRoom = 1 << 24;
};
