/*
 * Tests looking up locales, the way they write numbers, and changing the case of text. Formatting
 * without a locale follows the device's setting, so one test changes that setting and watches the
 * output.
 */
#include "engine/text/Locale.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/text/Format.h"

using namespace engine;

TEST(Locale, FindsOnlyWhatExists) {
    ASSERT_TRUE(Locale::Find("pl-PL"));
    EXPECT_EQ(Locale::Find("pl-PL")->region, "PL");
    EXPECT_EQ(Locale::Find("pl")->region, "");
    EXPECT_EQ(Locale::Find("pt-BR")->englishName, "Portuguese (Brazil)");
    // A known language with an unknown region fails as a whole, and so does the reverse.
    for (const char* name : {"xx-PL", "pl-XX", "no such", "_"}) EXPECT_FALSE(Locale::Find(name)) << name;
    EXPECT_TRUE(Locale::RegionExists("de"));
    EXPECT_FALSE(Locale::RegionExists("XX"));
}

TEST(Locale, WritesNumbersItsOwnWay) {
    struct {
        const char *locale, *text;
    } const cases[] = {{"", "12,345.6"},           {"en-US", "12,345.6"}, {"de-DE", "12.345,6"},
                       {"pl-PL", "12\u00A0345,6"}, {"ar-SA", "12,345.6"}, {"hi-IN", "12,345.6"}};
    for (const auto& [locale, text] : cases) EXPECT_EQ(ToText(12345.6, "N1", *Locale::Find(locale)), text) << locale;

    Device::facts.locale = "de-DE";
    EXPECT_EQ(Format("{0} {1:N0}", 0.5, 1000), "0,5 1.000");
    // A locale as last argument overrides the device's and fills no place in the pattern.
    EXPECT_EQ(Format("{0} {1:N0}", 0.5, 1000, Locale::Invariant()), "0.5 1,000");
    // An unknown device locale must not fail; numbers are then written with a point.
    Device::facts.locale = "nowhere";
    EXPECT_EQ(Format("{0}", 0.5), "0.5");
}

TEST(Locale, ChangesCaseCharacterByCharacter) {
    const Locale &english = *Locale::Find("en-US"), &turkish = *Locale::Find("tr-TR");
    // The ß stays, because its capital form SS would be two characters.
    EXPECT_EQ(Upper("title ß", english), "TITLE ß");
    // Turkish pairs i with İ and ı with I, so the result depends on the locale.
    EXPECT_EQ(Upper("title ı", turkish), "TİTLE I");
    EXPECT_EQ(Lower("TITLE ŻÓŁW", english), "title żółw");
    EXPECT_EQ(Lower("TITLE İ", turkish), "tıtle i");
    // A space or hyphen starts a new word, but an apostrophe or a digit does not.
    EXPECT_EQ(Title("HELLO wORLD, don't stop-now 2nd", english), "Hello World, Don't Stop-Now 2nd");
    EXPECT_EQ(Title("istanbul", turkish), "İstanbul");
}
