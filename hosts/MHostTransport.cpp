#include "hosts/MHostTransport.h"

#include "core/RoundHalfUp.h"

#include <algorithm>
#include <cmath>

void MHostTransport::SetTempo(double tempo)
{
    if (tempo > 0)
        state.tempo = tempo;
}

void MHostTransport::SetTimeSignature(int numerator, int denominator)
{
    if (numerator > 0 && denominator > 0) {
        state.numerator = numerator;
        state.denominator = denominator;
    }
}

void MHostTransport::SetBarStart(double quarters)
{
    // Round to a beat, on which bars begin: some hosts calculate the bar start from samples.
    const double beats = std::max(1, state.denominator / 4);
    state.barStart = RoundHalfUp(quarters * beats) / beats;
}

void MHostTransport::SetCycle(bool active, double start, double end)
{
    const bool valid = active && end > start;
    state.cycleStart = valid ? start : -1;
    state.cycleEnd = valid ? end : -1;
}

void MHostTransport::SetPlaying(bool playing)
{
    // The block in which the song jumps doesn't count as a start.
    constexpr double farthestStep = 2;
    if (!playing)
        state.playing = false;
    else if (std::abs(lastPosition - state.position) <= farthestStep)
        state.playing = true;
    if (playing)
        lastPosition = state.position;
}
