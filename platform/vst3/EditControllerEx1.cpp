/*
 * Keeps a plugin's parameters in a list and answers a host's questions about them. Calls that take
 * an id go through Find; an unknown id gives kResultFalse, or 0 from getParamNormalized. Values
 * are normalized, and both setting one and parsing one from text clamp it to 0 to 1. The text
 * conversions work on the value passed in and leave the stored one alone.
 */
#include "platform/vst3/EditControllerEx1.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Steinberg::Vst {

void EditControllerEx1::AddParameter(std::u16string_view title, std::u16string_view units, std::int32_t stepCount,
    double defaultValue, std::int32_t flags, std::uint32_t id)
{
    ParameterInfo info{};
    info.id = id;
    info.title = title;
    info.units = units;
    info.stepCount = stepCount;
    info.defaultNormalizedValue = defaultValue;
    info.flags = flags;
    // The default is also the starting value. It is stored unclamped, so it has to lie in 0 to 1
    // already.
    parameters.push_back({ info, defaultValue });
}

EditControllerEx1::Parameter* EditControllerEx1::Find(std::uint32_t id)
{
    // With duplicate ids the first one added wins. The pointer goes stale once AddParameter grows
    // the list or terminate clears it.
    const auto found = std::ranges::find(parameters, id, [](const Parameter& parameter) { return parameter.info.id; });
    return found == parameters.end() ? nullptr : &*found;
}

Result EditControllerEx1::terminate()
{
    // Without this, the next initialize would add the parameters a second time.
    parameters.clear();
    componentHandler = {};
    return PluginBase::terminate();
}

Result EditControllerEx1::getParameterInfo(std::int32_t index, ParameterInfo& info)
{
    if (index < 0 || index >= getParameterCount())
        return kResultFalse;
    info = parameters[index].info;
    return kResultOk;
}

Result EditControllerEx1::getParamStringByValue(std::uint32_t id, double normalizedValue, String128& text)
{
    const Parameter* parameter = Find(id);
    if (!parameter)
        return kResultFalse;
    // Exactly 0.5 still reads as Off.
    if (parameter->info.stepCount == 1) {
        text = normalizedValue > 0.5 ? u"On" : u"Off";
        return kResultOk;
    }
    // The clamp keeps the text short enough for the buffer: 0.25 becomes 0.2500 and 7 becomes
    // 1.0000. to_chars writes no terminator, so the copy adds it.
    char number[32];
    const auto result
        = std::to_chars(number, std::end(number), std::clamp(normalizedValue, 0.0, 1.0), std::chars_format::fixed, 4);
    *std::copy(number, result.ptr, text.units) = 0;
    return kResultOk;
}

Result EditControllerEx1::getParamValueByString(std::uint32_t id, const char16_t* text, double& normalizedValue)
{
    const Parameter* parameter = Find(id);
    if (!parameter || !text)
        return kResultFalse;
    // A lower-case ASCII copy, since from_chars takes no UTF-16. It ends at the terminator, at the
    // first non-ASCII character or when the buffer is full.
    char characters[128];
    std::size_t length = 0;
    for (; *text > 0 && *text < 0x80 && length < std::size(characters); ++text)
        characters[length++] = static_cast<char>(*text >= 'A' && *text <= 'Z' ? *text - 'A' + 'a' : *text);
    const std::string_view number(characters, length);
    if (parameter->info.stepCount == 1 && (number == "on" || number == "off")) {
        normalizedValue = number == "on";
        return kResultOk;
    }
    // Text after the number is ignored and the result is clamped, so "0.5 x" gives 0.5 and "3"
    // gives 1. A leading space or plus sign makes the parsing fail.
    double value;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    if (error != std::errc{} || !std::isfinite(value)) // "inf" and "nan" would count as numbers
        return kResultFalse;
    normalizedValue = std::clamp(value, 0.0, 1.0);
    return kResultOk;
}

double EditControllerEx1::getParamNormalized(std::uint32_t id)
{
    const Parameter* parameter = Find(id);
    return parameter ? parameter->value : 0;
}

Result EditControllerEx1::setParamNormalized(std::uint32_t id, double value)
{
    Parameter* parameter = Find(id);
    // clamp would pass NaN through, so it is refused before it can be stored.
    if (!parameter || std::isnan(value))
        return kResultFalse;
    parameter->value = std::clamp(value, 0.0, 1.0);
    return kResultOk;
}

Result EditControllerEx1::setComponentHandler(IComponentHandler* handler)
{
    componentHandler = handler;
    return kResultOk;
}

} // namespace Steinberg::Vst
