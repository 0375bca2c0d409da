/*
 * Turns a type name from a control description into a new value object. It searches a constant
 * table that pairs names with factory functions, calls the factory of the match and passes the
 * definition to the fresh object. The caller owns the result.
 */
#include "gui/window/CreateValue.h"

#include "gui/style/StyleNames.h"
#include "gui/text/ObjectLayoutNames.h"
#include "gui/window/MModalValue.h"
#include "values/MValueEnum.h"
#include "values/MValueFrequency.h"
#include "values/MValueStepDouble.h"
#include "values/NamedValues.h"
#include "values/descriptions/MLocale.h"
#include "values/descriptions/ThreadPriorityNames.h"

namespace {

// Gives the value classes factories of one common signature, so that a plain function pointer fits
// in the table. Value needs a default constructor and must derive from MValue.
template <typename Value>
std::unique_ptr<MValue> Create()
{
    return std::make_unique<Value>();
}

struct Kind {
    const char* name;
    std::unique_ptr<MValue> (*create)();
};

// One row is all that a further type needs. The first match wins, so names must differ in more
// than case. Several names may share a type, as "int" and "int32" do.
constexpr Kind kinds[] = {
    { "int", Create<MValueNumber<int>> },
    { "int32", Create<MValueNumber<int>> },
    { "int64", Create<MValueNumber<long long>> },
    { "int16", Create<MValueNumber<short>> },
    { "float", Create<MValueNumber<float>> },
    { "double", Create<MValueNumber<double>> },
    { "stepdouble", Create<MValueStepDouble> },
    { "percents", Create<MValuePercents> },
    { "signalgeneratorshape", Create<MValueSignalGeneratorShape> },
    { "frequency", Create<MValueFrequency> },
    { "frequencylog", Create<MValueFrequencyLog> },
    { "frequencylinear", Create<MValueFrequencyLinear> },
    { "volume", Create<MValueVolume> },
    { "panorama", Create<MValuePan> },
    { "pitch", Create<MValuePitch> },
    { "timems", Create<MValueTimeMS> },
    { "stdicon", Create<MValueEnum<MStdIcon>> },
    { "stdbitmap", Create<MValueEnum<MStdBitmap>> },
    { "stdcursor", Create<MValueEnum<MStdCursor>> },
    { "stdfont", Create<MValueEnum<MStdFont>> },
    { "stdcolor", Create<MValueEnum<MStdColor>> },
    { "horizontalobjectlayout", Create<MValueEnum<MHorizontalObjectLayout>> },
    { "verticalobjectlayout", Create<MValueEnum<MVerticalObjectLayout>> },
    { "language", Create<MValueEnum<MLocale::Language>> },
    { "country", Create<MValueEnum<MLocale::Country>> },
    { "threadpriority", Create<MValueEnum<MThreadPriority>> },
    { "controltype", Create<MValueEnum<MControlType>> },
    { "captiontype", Create<MValueEnum<MCaptionType>> },
    { "modalvalue", Create<MValueEnum<MModalValue>> },
    { "checkboxstate", Create<MValueEnum<MCheckBoxState>> },
};

} // namespace

std::unique_ptr<MValue> CreateValue(const MString& kind, const MXMLElement& definition)
{
    for (const Kind& known : kinds) {
        // Case doesn't matter here: "Frequency" finds the row "frequency".
        if (!kind.EqualsNoCase(known.name))
            continue;
        std::unique_ptr<MValue> value = known.create();
        // The factories take no arguments, so the definition is read in this second step. If that
        // throws, the unique_ptr deletes the half-loaded value.
        value->LoadDefinition(definition);
        return value;
    }
    return nullptr;
}
