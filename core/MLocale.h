#pragma once

#include "core/MString.h"

// Languages and countries by number, as settings store them. Both lists begin with "Default".
class MLocale {
public:
    static constexpr int languageCount = 142;
    static constexpr int countryCount = 241;

    static MString GetLanguageName(int language);
    static MString GetCountryName(int country);
};
