/*
 * Moves changed parameters from their old values to their new ones in equal steps per sample. For
 * each block, Prepare sets up the ramps and puts the old values back, Process advances them
 * between sub-blocks, and Finish lands on the targets. All three write through Move, which notices
 * when somebody else has set a parameter. `unfinished` carries an interrupted block over to the
 * next call, which completes it first.
 */
#include "plugin/MParameterInterpolation.h"

#include "values/parameters/MAutomationAdapter.h"

#include <cmath>

void MParameterInterpolation::Rebuild(const MList<MAutomationAdapter*>& adapters)
{
    ramps.clear();
    unfinished = false;
    for (MAutomationAdapter* adapter : adapters)
        for (int index = 0; index < adapter->count; ++index)
            if (adapter->IsInterpolated(index))
                ramps.push_back({ adapter, index });
    // New ramps start with a current value of 0, which no sound has used. The reset makes the next
    // block take the real values instead of ramping up from there.
    Reset();
}

void MParameterInterpolation::Follow()
{
    if (unfinished)
        Finish();
    reset = false;
    for (Ramp& ramp : ramps)
        ramp.current = ramp.adapter->GetValue(ramp.index);
}

bool MParameterInterpolation::Prepare(int count)
{
    if (count < 2 || reset.exchange(false)) {
        Follow();
        return false;
    }

    // Ramps left over from an interrupted block must reach their old targets before these are
    // overwritten below.
    if (unfinished)
        Finish();

    // A smaller change is inaudible, and needs no ramp.
    constexpr double smallestMove = 1e-5;
    for (Ramp& ramp : ramps) {
        ramp.target = ramp.adapter->GetValue(ramp.index);
        const double delta = ramp.target - ramp.current;
        ramp.moving = std::abs(delta) > smallestMove;
        if (!ramp.moving) {
            ramp.current = ramp.target;
            continue;
        }
        unfinished = true;
        // From 0.2 to 0.8 over 600 samples, the step is 0.001, and Process(64) then moves the
        // value to 0.264.
        ramp.step = delta / count;
        // Makes the first Move skip its check for foreign changes, as the ramp hasn't written
        // anything yet that it could compare with.
        ramp.seen = ramp.target;
        ramp.adapter->SetInterpolating(ramp.index, true);
        Move(ramp, ramp.current);
    }
    return unfinished;
}

void MParameterInterpolation::Process(int count)
{
    // Nothing stops at the target here, so the counts of a block mustn't add up to more than
    // Prepare was given.
    for (Ramp& ramp : ramps)
        if (ramp.moving)
            Move(ramp, ramp.current + ramp.step * count);
}

void MParameterInterpolation::Finish()
{
    unfinished = false;
    for (Ramp& ramp : ramps) {
        if (!ramp.moving)
            continue;
        // Sets the exact target, which removes the rounding errors of the steps and covers
        // sub-blocks that were never processed.
        Move(ramp, ramp.target);
        ramp.moving = false;
        ramp.adapter->SetInterpolating(ramp.index, false);
    }
}

void MParameterInterpolation::Move(Ramp& ramp, double value)
{
    // An adapter that stores the ramp's value separately keeps reporting the target. Any other reports the ramp's
    // value; if that has changed, somebody has set the parameter meanwhile.
    const bool apart = ramp.seen == ramp.target;
    const double present = ramp.adapter->GetValue(ramp.index);
    if (!apart && present != ramp.seen) {
        ramp.current = present;
        ramp.moving = false;
        ramp.adapter->SetInterpolating(ramp.index, false);
        return;
    }
    ramp.current = value;
    ramp.adapter->SetRampValue(ramp.index, value);
    ramp.seen = ramp.adapter->GetValue(ramp.index);
}
