#pragma once

namespace host {

// Where the song stands when a block begins. Signatures are always 4/4: a bar is four quarters.
struct Transport {
    bool playing = true;
    double tempo = 120;
    double quarters = 0;
    long long samples = 0;

    double BarStart() const { return static_cast<double>(static_cast<long long>(quarters / 4)) * 4; }
};

} // namespace host
