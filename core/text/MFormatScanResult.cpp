/*
 * Cuts an input text into pieces as a pattern directs, then hands them out one after the other as
 * numbers or texts. The constructor does all the matching and stores the pieces by placeholder
 * number. The Next... calls then read them through one shared position, `next`, which runs up to
 * `found`.
 */
#include "core/text/Characters.h"
#include "core/text/MFormat.h"

#include <algorithm>

MFormatScanResult MFormat::Scan(const MString& pattern, const MString& input)
{
    return { pattern, input };
}

MFormatScanResult::MFormatScanResult(const MString& pattern, const MString& input)
{
    FormatPattern reader(pattern);
    FormatPlace place;
    char16_t character = 0;
    for (int at = 0; !reader.AtEnd() && at < input.Length();) {
        if (reader.Next(character, place)) {
            // The piece ends where the pattern goes on, or at a blank.
            const char16_t stop = reader.Peek();
            const int start = at;
            // With a comma after the placeholder, the input "12,7" gives the piece "12"; its comma
            // stays unread, for the pattern's comma to match.
            while (at < input.Length() && (IsBlank(stop) ? !IsBlank(input[at]) : input[at] != stop))
                ++at;
            if (place.number >= 0 && place.number < FormatPlace::maximalCount)
                entries[place.number] = { input.Mid(start, at - start), place.hexadecimal };
            // The cap keeps `next`, which is below `found` whenever an entry is read, inside the
            // array.
            found = std::min(found + 1, FormatPlace::maximalCount);
        } else if (IsBlank(character)) {
            // Blanks match blanks, however many there are on either side.
            if (!IsBlank(input[at]))
                return;
            while (!reader.AtEnd() && IsBlank(reader.Peek()))
                reader.Next(character, place);
            while (at < input.Length() && IsBlank(input[at]))
                ++at;
        } else if (input[at++] != character) {
            // Pieces stored before the mismatch can still be read.
            return;
        }
    }
}

MFormatScanResult& MFormatScanResult::NextFloat(float& target)
{
    // Starting from the target's own value gives that value back when no piece is left.
    double value = target;
    NextDouble(value);
    target = static_cast<float>(value);
    return *this;
}

MFormatScanResult& MFormatScanResult::NextDouble(double& target)
{
    if (next < found)
        target = entries[next++].text.ToDouble();
    return *this;
}

MFormatScanResult& MFormatScanResult::NextString(MString& target)
{
    if (next < found)
        target = entries[next++].text;
    return *this;
}

std::int64_t MFormatScanResult::ReadInteger()
{
    const Entry& entry = entries[next];
    int used = 0;
    const std::int64_t value = entry.text.ToInteger(entry.hexadecimal ? 16 : 10, &used);
    // Lowering `found` to `next` makes the later Next... calls find nothing left.
    if (used == 0)
        found = next;
    else
        ++next;
    return value;
}
