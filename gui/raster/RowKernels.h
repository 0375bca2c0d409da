#pragma once

#include "values/geometry/MColor.h"

#include <span>

// The inner loops that most painting time goes into. They work on four pixels at a time.

// The modes Copy and Alphablend, bit for bit as in Blend.h.
void FillRow(MColor* pixels, int count, MColor color);
void CopyRowWithAlpha(MColor* pixels, const MColor* source, int count, int alpha);
void BlendColorIntoRow(MColor* pixels, int count, MColor color, int coverage);
void BlendRowIntoRow(MColor* pixels, const MColor* source, int count, int alpha);

// Source-over, as surfaces take pictures. Premultiplied colours are (colour * alpha) >> 8.
void LayRowOverRow(MColor* pixels, const MColor* source, int count, int alpha);
void LayPremultipliedRowOverRow(MColor* pixels, const MColor* source, int count, int alpha);
void PremultiplyRow(MColor* result, const MColor* source, int count);

// A place between two neighbouring pixels or rows. The weights are 256ths, and add up to no more than 256.
struct BilinearTap {
    int first = 0;
    std::uint16_t firstWeight = 0;
    std::uint16_t secondWeight = 0;
};

// One pixel for each tap. Both pixels of a tap are read, whatever their weights.
void SampleRow(MColor* result, const MColor* source, std::span<const BilinearTap> taps);
void MixRows(MColor* result, const MColor* first, const MColor* second, int count, BilinearTap tap);
