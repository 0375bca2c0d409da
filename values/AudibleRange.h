#pragma once

// The range of frequencies that spectra show and that frequency controls cover, in hertz.
inline constexpr double lowestAudibleFrequency = 20;
inline constexpr double highestAudibleFrequency = 20000;
