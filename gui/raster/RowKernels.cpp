/*
 * Blends, copies, premultiplies and resamples rows of pixels with SSE2. Most functions work out
 * their weights once and hand a small operation to CombineRows, directly or through
 * CombineChannels, which widens the channels to 16 bits first. SampleRow mixes neighbours within a
 * row and MixRows mixes two rows, which together make a bilinear scaling. The 16-bit sums hold
 * because the weights of a sum total 256 at most: 255 * 256 is 65280.
 */
#include "gui/raster/RowKernels.h"

#include "gui/raster/Blend.h"

#include <emmintrin.h>

namespace {

// Four pixels as they lie in memory.
using Pixels = __m128i;
// Two pixels with 16 bits for each channel: room for its product with a weight of up to 256.
using Wide = std::uint16_t __attribute__((vector_size(16)));

// Masks weights so that the alpha lanes, the fourth of each pixel, get 0.
constexpr Wide colorLanes{ 0xFFFF, 0xFFFF, 0xFFFF, 0, 0xFFFF, 0xFFFF, 0xFFFF, 0 };
// The colours' weights total 255, but sums are shifted by 8, so even an untouched colour of 200
// becomes 200 * 255 >> 8 = 199. The 256 brings alpha back exactly.
constexpr Wide wholeWeights{ 255, 255, 255, 256, 255, 255, 255, 256 }; // the old alpha stays as it is

// Rows may start at any pixel, so the load is an unaligned one. Four pixels must be readable.
inline Pixels Load(const MColor* pixels)
{
    return _mm_loadu_si128(reinterpret_cast<const Pixels*>(pixels));
}

inline void Store(MColor* pixels, Pixels values)
{
    _mm_storeu_si128(reinterpret_cast<Pixels*>(pixels), values);
}

inline Pixels Repeat(MColor color)
{
    return _mm_set1_epi32(static_cast<int>(color.ToARGB()));
}

// With Repeat, this sends a single pixel through an operation made for four.
inline MColor First(Pixels pixels)
{
    return MColor::FromARGB(static_cast<std::uint32_t>(_mm_cvtsi128_si32(pixels)));
}

inline Wide Low(Pixels pixels)
{
    return Wide(_mm_unpacklo_epi8(pixels, _mm_setzero_si128()));
}

inline Wide High(Pixels pixels)
{
    return Wide(_mm_unpackhi_epi8(pixels, _mm_setzero_si128()));
}

// The packing reads its lanes as signed, and would turn 32768 and more into 0. Callers shift their
// sums down to 255 or less first.
inline Pixels Narrow(Wide low, Wide high)
{
    return _mm_packus_epi16(Pixels(low), Pixels(high));
}

inline Wide Spread(int value)
{
    return Wide(_mm_set1_epi16(static_cast<short>(value)));
}

// Each pixel's alpha in all its channels.
inline Wide Alphas(Wide pixels)
{
    // 0xFF picks the fourth lane for all four lanes of a half.
    return Wide(_mm_shufflehi_epi16(_mm_shufflelo_epi16(Pixels(pixels), 0xFF), 0xFF));
}

// Where all channels get the same weight, four pixels are taken apart in fewer steps: into blue and red, and into green
// and alpha. This is each pixel's alpha for both its lanes.
inline Wide PairedAlphas(Pixels pixels)
{
    // After the shift, the lanes hold green and alpha in turn, and 0xF5 copies each alpha over the
    // green before it.
    return Wide(_mm_shufflehi_epi16(_mm_shufflelo_epi16(Pixels(Wide(pixels) >> 8), 0xF5), 0xF5));
}

// Every channel times weight / 255, to the nearest.
inline Pixels Scale(Pixels pixels, Wide weights)
{
    // Adding 128 and taking the upper half of the product with 257 divides by 255 with rounding:
    // 100 * 129 is 12900, and gives 51. Weights up to 255 keep the sum within 16 bits, as 65025 +
    // 128 still fits.
    const auto scale
        = [=](Wide channels) { return Wide(_mm_mulhi_epu16(Pixels(channels * weights + 128), _mm_set1_epi16(257))); };
    return Pixels(scale(Wide(pixels) & 255) | scale(Wide(pixels) >> 8) << 8);
}

inline Pixels Premultiply(Pixels pixels)
{
    const Wide alphas = PairedAlphas(pixels);
    // Green is multiplied by alpha, and alpha by 256, which leaves it unchanged once the mask has
    // kept the upper byte. A green of 200 with alpha 128 becomes 25600 >> 8 = 100.
    const Wide forGreenAndAlpha = Wide(_mm_srli_epi32(pixels, 24)) | Wide{ 0, 256, 0, 256, 0, 256, 0, 256 };
    return Pixels((Wide(pixels) & 255) * alphas >> 8 | ((Wide(pixels) >> 8) * forGreenAndAlpha & 0xFF00));
}

inline bool AllAlphasAre(Pixels pixels, char alpha)
{
    // The mask has one bit for each byte, and 0x8888 are the bits of the four alphas.
    return (_mm_movemask_epi8(_mm_cmpeq_epi8(pixels, _mm_set1_epi8(alpha))) & 0x8888) == 0x8888;
}

// result = combine(first, second), for any number of pixels.
template <typename Combine>
inline void CombineRows(MColor* result, const MColor* first, const MColor* second, int count, Combine combine)
{
    // Each block is read before it is written, so the result may be one of the inputs. The last
    // pixels, three at most, pass through the same operation and so come out as they would in a
    // block.
    int i = 0;
    for (; i + 4 <= count; i += 4)
        Store(result + i, combine(Load(first + i), Load(second + i)));
    for (; i < count; ++i)
        result[i] = First(combine(Repeat(first[i]), Repeat(second[i])));
}

// The same with channels of 16 bits.
template <typename Combine>
inline void CombineChannels(MColor* result, const MColor* first, const MColor* second, int count, Combine combine)
{
    CombineRows(result, first, second, count,
        [=](Pixels a, Pixels b) { return Narrow(combine(Low(a), Low(b)), combine(High(a), High(b))); });
}

template <bool isPremultiplied, bool isFaded>
void LayOver(MColor* pixels, const MColor* source, int count, int alpha)
{
    const Wide fade = Spread(alpha);
    // Most of a picture is transparent or opaque. Premultiplying by 255 takes one level off each colour.
    const Pixels opaqueLoss = Repeat(MColor::FromARGB(isPremultiplied ? 0 : 0x010101));
    CombineRows(pixels, pixels, source, count, [=](Pixels old, Pixels value) {
        // A shortcut with the same result as the full way: multiplying by 255 and shifting by 8
        // takes 1 from each colour above 0, and the saturating subtraction leaves 0 alone.
        if (!isFaded && AllAlphasAre(value, -1))
            return _mm_subs_epu8(value, opaqueLoss);
        if (AllAlphasAre(value, 0))
            return old;
        Pixels laid = isPremultiplied ? value : Premultiply(value);
        // Fading changes alpha too, and the old pixel must be weighted by the faded one: alpha 200
        // at a fade of 128 becomes 100, which leaves the old pixel 155 of 255.
        if (isFaded)
            value = laid = Scale(laid, fade);
        // The bytes can't overflow as long as no premultiplied colour exceeds its alpha: the first
        // part is then at most alpha, and the second at most 255 - alpha.
        return _mm_add_epi8(laid, Scale(old, PairedAlphas(value) ^ 255));
    });
}

// The weighted channels of a tap's first pixel, then those of its second.
inline Wide WeighTap(const MColor* source, const BilinearTap& tap)
{
    // Reads the tap as four words of 16 bits: two for first, then the two weights. The shuffles
    // copy each weight to the four channels of its pixel, so this depends on the order and sizes
    // of the fields in BilinearTap.
    const Pixels words = _mm_loadl_epi64(reinterpret_cast<const Pixels*>(&tap));
    const Pixels weights = _mm_shuffle_epi32(_mm_unpacklo_epi16(words, words), 0xFA);
    return Low(_mm_loadl_epi64(reinterpret_cast<const Pixels*>(source + tap.first))) * Wide(weights);
}

inline Wide SampleTwo(const MColor* source, const BilinearTap& left, const BilinearTap& right)
{
    const auto a = Pixels(WeighTap(source, left)), b = Pixels(WeighTap(source, right));
    // Puts the first pixels of both taps in one register and the second pixels in another, so that
    // one addition finishes both samples.
    return (Wide(_mm_unpacklo_epi64(a, b)) + Wide(_mm_unpackhi_epi64(a, b))) >> 8;
}

} // namespace

void FillRow(MColor* pixels, int count, MColor color)
{
    const Pixels four = Repeat(color);
    int i = 0;
    for (; i + 16 <= count; i += 16)
        for (const int offset : { 0, 4, 8, 12 })
            Store(pixels + i + offset, four);
    for (; i < count; ++i)
        pixels[i] = color;
}

// An alpha of 255 needs no arithmetic. Otherwise Blend gets an empty old colour, so the target's
// former pixels have no say.
void CopyRowWithAlpha(MColor* pixels, const MColor* source, int count, int alpha)
{
    if (alpha == 255)
        std::copy_n(source, count, pixels);
    else
        std::transform(
            source, source + count, pixels, [alpha](MColor value) { return Blend<MColorOp::Copy>({}, value, alpha); });
}

void BlendColorIntoRow(MColor* pixels, int count, MColor color, int coverage)
{
    const int weight = Weigh(color.alpha, coverage);
    const Wide weights = Spread(weight) & colorLanes;
    // The new colour's part is the same for the whole row and is worked out once. With weight 128,
    // a colour of 200 on 100 gives (100 * 127 + 200 * 128) >> 8 = 149.
    const Wide added = Low(Repeat(color)) * weights;
    const Wide kept = wholeWeights - weights;
    CombineChannels(pixels, pixels, pixels, count, [=](Wide old, Wide) { return (old * kept + added) >> 8; });
}

void BlendRowIntoRow(MColor* pixels, const MColor* source, int count, int alpha)
{
    const Wide fade = Spread(alpha) & colorLanes;
    CombineChannels(pixels, pixels, source, count, [=](Wide old, Wide value) {
        // The 1 lets full alpha and full fade reach full weight: 256 * 255 >> 8 is 255, while
        // alpha 0 still gives 0. The masked fade keeps the target's alpha.
        const Wide weight = (Alphas(value) + 1) * fade >> 8;
        return (old * (wholeWeights - weight) + value * weight) >> 8;
    });
}

// At 255 fading would change nothing, so that case takes the loop without it, which also has the
// shortcut for opaque pixels.
void LayRowOverRow(MColor* pixels, const MColor* source, int count, int alpha)
{
    (alpha == 255 ? LayOver<false, false> : LayOver<false, true>)(pixels, source, count, alpha);
}

void LayPremultipliedRowOverRow(MColor* pixels, const MColor* source, int count, int alpha)
{
    (alpha == 255 ? LayOver<true, false> : LayOver<true, true>)(pixels, source, count, alpha);
}

void PremultiplyRow(MColor* result, const MColor* source, int count)
{
    CombineRows(result, source, source, count, [](Pixels value, Pixels) { return Premultiply(value); });
}

void SampleRow(MColor* result, const MColor* source, std::span<const BilinearTap> taps)
{
    std::size_t i = 0;
    for (; i + 4 <= taps.size(); i += 4)
        Store(result + i, Narrow(SampleTwo(source, taps[i], taps[i + 1]), SampleTwo(source, taps[i + 2], taps[i + 3])));
    // A leftover tap is sampled twice, and the first copy is kept.
    for (; i < taps.size(); ++i)
        result[i] = First(Narrow(SampleTwo(source, taps[i], taps[i]), Wide{}));
}

// Here tap.first is not looked at; the caller has already chosen the rows. Weights of 64 and 192
// turn 100 and 200 into 44800 >> 8 = 175.
void MixRows(MColor* result, const MColor* first, const MColor* second, int count, BilinearTap tap)
{
    const Wide firstWeight = Spread(tap.firstWeight), secondWeight = Spread(tap.secondWeight);
    CombineChannels(
        result, first, second, count, [=](Wide a, Wide b) { return (a * firstWeight + b * secondWeight) >> 8; });
}
