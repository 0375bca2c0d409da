/*
 * Fetches one error text in several languages: Japanese and Arabic must fall back to the English
 * words, while German and Russian must keep their own.
 */
#include "platform/os/win32/SystemErrorText.h"

#include <gtest/gtest.h>

TEST(SystemErrorText, IsEnglishWhereOurFontsLackTheLetters)
{
    const auto get = [](DWORD language) { return GetLegibleErrorText(ERROR_ACCESS_DENIED, language); };
    const std::u16string english = get(LANG_ENGLISH);
    for (const DWORD language : { LANG_JAPANESE, LANG_ARABIC })
        EXPECT_EQ(get(language), english) << language;
    for (const DWORD language : { LANG_GERMAN, LANG_RUSSIAN })
        EXPECT_NE(get(language), english) << language;
}
