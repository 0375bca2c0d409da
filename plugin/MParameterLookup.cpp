/*
 * Finds a parameter's index from a stored identifier or name, trying ever looser matches. The
 * constructor fills two maps, one with the identifiers as they are and one with a plain spelling.
 * FindParameterByName goes through both and then scores all identifiers for similarity. That last
 * step asks the plugin again, so the plugin must outlive the lookup.
 */
#include "plugin/MParameterLookup.h"

#include "core/text/WordMatchScore.h"
#include "plugin/MAudioPluginAutomation.h"

// Parameters of several bands were once stored without the band, when they meant the first one.
static constexpr const char* firstBand = "Band 1 ";

MParameterLookup::MParameterLookup(const MAudioPluginAutomation& plugin)
    : plugin(plugin)
{
    for (int index = 0; index < plugin.GetParameterCount(); ++index) {
        MString name = plugin.GetParameterID(index);
        byID.emplace(name, index);
        // This must come before the dashes go, or the pattern would no longer be found: "Band 2 -
        // Shape - Shape" becomes "Band 2 Shape", not "Band 2 Shape Shape".
        name.ReplaceAll("- Shape - Shape", "Shape");
        name.ReplaceAll(" - ", " ");
        byPlainName.emplace(name, index);
    }
}

static int Find(const MNameMap<int>& parameters, const MString& name)
{
    // The name as given goes first, so "Threshold" means the first band only if no parameter has
    // just that name.
    for (const MString& candidate : { name, firstBand + name })
        if (const auto found = parameters.find(candidate); found != parameters.end())
            return found->second;
    return -1;
}

int MParameterLookup::FindParameterByID(const MString& id) const
{
    return id.IsEmpty() ? 0 : Find(byID, id);
}

// "Threshold (Band 2)" gives "Band 2 Threshold".
static MString MoveBracketsForward(MString name)
{
    for (;;) {
        const int open = name.Find(u'(');
        const int close = open < 0 ? -1 : name.Find(u')', open);
        if (close < 0)
            return name;
        const MString inner = name.Mid(open + 1, close - open - 1);
        // A leading bracket only loses its signs: "(Band 2) Threshold" gives "Band 2 Threshold".
        if (open == 0) {
            name = inner + name.Mid(close + 1);
            continue;
        }

        // Goes back to the start of the last capitalized word before the bracket, or of the name.
        // The bracket's text goes there, so "Low Threshold (Band 2)" gives "Low Band 2 Threshold".
        int word = open - 1;
        while (word > 0 && !(name[word] >= u'A' && name[word] <= u'Z' && name[word - 1] <= u' '))
            --word;
        name.Delete(open - 1, close - open + 2);
        name.Insert(std::min(word, name.Length()), inner + " ");
    }
}

int MParameterLookup::FindParameterByName(const MString& name) const
{
    if (const int index = FindParameterByID(name); index >= 0)
        return index;
    const MString plainName = MoveBracketsForward(name);
    if (const int index = Find(byPlainName, plainName); index >= 0)
        return index;

    // Parameter 0 is the answer when nothing scores above 0, so this method never returns -1. Of
    // equal scores, the lowest index wins.
    int best = 0;
    int bestScore = 0;
    for (int index = 1; index < plugin.GetParameterCount(); ++index) {
        const int score = WordMatchScore(plainName, plugin.GetParameterID(index));
        if (score > bestScore) {
            bestScore = score;
            best = index;
        }
    }
    return best;
}
