/*
 * Rounds each requested value to a multiple of `quantum` before handing it to the correction of
 * MValueNumber, and takes the quantum from the "step" attribute of a definition.
 */
#include "values/MValueStepDouble.h"

#include "core/RoundHalfUp.h"
#include "io/xml/MXMLElement.h"
#include "values/descriptions/TextCallbacks.h"

MValueStepDouble::MValueStepDouble(
    MValueStorage<double> storage, double minimum, double maximum, const MValueTextHandler* textHandler)
    : MValueNumber(storage, minimum, maximum, textHandler)
{
    // Over a range of 0 to 1, SetSteps cuts these to 0.01 and 0.1.
    SetSteps(0.1, 1);
}

double MValueStepDouble::Correct(double value) const
{
    // Dividing by the reciprocal keeps decimal multiples exact: 3 × 0.01 is not 0.03, 3 / 100 is.
    const double perUnit = 1 / quantum;
    // With a quantum of 0.01, 0.034 becomes 3.4, then 3, then 0.03.
    return MValueNumber::Correct(quantum > 0 ? RoundHalfUp(value * perUnit) / perUnit : value);
}

void MValueStepDouble::LoadDefinition(const MXMLElement& element)
{
    if (const MString* found = element.FindAttribute("step"))
        quantum = found->ToDouble();
    // The quantum is set first, so that a correction made in here already rounds to it.
    MValueNumber::LoadDefinition(element);
}

MValueStepPercents::MValueStepPercents(MValueStorage<double> part, double minimum, double maximum)
    : MValueStepDouble(part, minimum, maximum, &PercentTextCallback)
{
}
