#pragma once

// The range of frequencies that spectra show and that frequency controls cover, in hertz.
inline constexpr double lowestAudibleFrequency = 20;
inline constexpr double highestAudibleFrequency = 20000;

// The same two as decimal logarithms, the form in which bands and graphs keep frequencies.
inline constexpr double lowestAudibleLogFrequency = 1.3010299956639813;
inline constexpr double highestAudibleLogFrequency = 4.301029995663981;
