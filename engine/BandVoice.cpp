#include "engine/BandVoice.h"

#include "dsp/MFade.h"

#include <algorithm>

using Section = ValtrixProcessorFilters::FilterDesign::Section;

void BandVoice::Reserve(int channels, int records)
{
    // Keep at least one channel, so that pointers into the memories are valid.
    memories.resize(std::max<std::size_t>(memories.size(), records * sectionsPerRecord * std::max(channels, 1)));
    dynamics.resize(records);
}

void BandVoice::Prepare(int newChannelCount, double sampleRate)
{
    channelCount = newChannelCount;
    longRinging = MFade::GetShortestLength(sampleRate);
    design.Clear();
}

void BandVoice::Restart(const BandVoice& before)
{
    TakeOver(before, false, 1);
}

void BandVoice::Continue(const BandVoice& before, double inputFactor)
{
    TakeOver(before, true, inputFactor);
}

void BandVoice::TakeOver(const BandVoice& before, bool keepsRinging, double inputFactor)
{
    const std::span records = design.GetRecords(), oldRecords = before.design.GetRecords();
    for (int index = 0; index < std::ssize(records); ++index) {
        const BandRecord& record = records[index];
        const auto old = std::ranges::find(oldRecords, record.harmonic, &BandRecord::harmonic);
        const bool existed = old != oldRecords.end(), rings = existed && keepsRinging;
        const int oldIndex = existed ? static_cast<int>(old - oldRecords.begin()) : 0;

        // A gain that follows the sound moves the coefficients away from those of the design.
        const auto kept = record.isDynamic || (existed && old->isDynamic) ? MMemoryConversion::Kept::Ringing
                                                                          : MMemoryConversion::Kept::Charge;
        Convert(rings ? old->filter.GetSections() : Sections(), &before.memories[FindMemory(oldIndex, 0)],
            record.filter.GetSections(), GetFilterMemory(index, 0), inputFactor, kept);
        if (!record.isDynamic)
            continue;
        const bool wasDynamic = existed && old->isDynamic;
        Convert(rings && wasDynamic ? old->detector.GetSections() : Sections(),
            &before.memories[FindMemory(oldIndex, firstDetectorSection)], record.detector.GetSections(),
            GetDetectorMemory(index, 0), record.detector.UsesSideChain() ? 1 : inputFactor,
            MMemoryConversion::Kept::Charge);
        dynamics[index] = wasDynamic ? before.dynamics[oldIndex] : Dynamics();
    }
}

void BandVoice::Convert(Sections from, const MBiquadMemory* source, Sections to, MBiquadMemory* destination,
    double factor, MMemoryConversion::Kept kept) const
{
    for (const Section& section : to) {
        const auto old = std::ranges::find(from, section.role, &Section::role);
        if (old == from.end()) {
            destination = std::fill_n(destination, channelCount, MBiquadMemory());
            continue;
        }
        // The gain has no say in what is kept: on the way through 0 dB, ringing would be taken for a charge, and blast.
        Section flat = section;
        flat.SetAmplitude(1);
        const MMemoryConversion conversion(old->coefficients, section.coefficients,
            flat.GetTimeConstant() > longRinging ? MMemoryConversion::Kept::Ringing : kept);
        for (int channel = 0; channel < channelCount; ++channel) {
            const MBiquadMemory memory = conversion.Apply(source[(old - from.begin()) * channelCount + channel]);
            *destination++ = { factor * memory.s1, factor * memory.s2 };
        }
    }
}

bool BandVoice::IsStaticLike(const BandVoice& other) const
{
    const auto areAlike = [](const BandRecord& a, const BandRecord& b) {
        return !a.isDynamic && !b.isDynamic && a.harmonic == b.harmonic
            && std::ranges::equal(a.filter.GetSections(), b.filter.GetSections(), {}, &Section::role, &Section::role);
    };
    return design.IsLeft() == other.design.IsLeft() && design.IsRight() == other.design.IsRight()
        && std::ranges::equal(design.GetRecords(), other.design.GetRecords(), areAlike);
}

double BandVoice::GetTimeConstant() const
{
    double slowest = 0;
    const auto include = [&](Sections sections) {
        for (const Section& section : sections)
            slowest = std::max(slowest, section.GetTimeConstant());
    };
    double attack = 0;
    for (const BandRecord& record : design.GetRecords()) {
        include(record.filter.GetSections());
        if (record.isDynamic) {
            include(record.detector.GetSections());
            attack = record.detector.GetAttackLength();
        }
    }
    return attack + slowest;
}
