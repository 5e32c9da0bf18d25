/*
 * Checks case conversion against a table, then the recognition of right-to-left characters.
 */
#include "sdk/foundation/localization/TextUtility.h"

#include <gtest/gtest.h>

using Quorvane::Utility::TextCaseFormat;
using Quorvane::Utility::TextUtility;

TEST(TextUtility, Cases) {
    // Sentence case trims the text, lowers the rest and starts anew after each full stop, even
    // without a space, so "a..b" gives "A..B". Raw keeps its blanks. The culture is American
    // English unless a row names another.
    const struct {
        TextCaseFormat format;
        const char *text, *expected, *culture = "en-US";
    } cases[] = {
        {TextCaseFormat::Raw, "  As it IS ", "  As it IS "},
        {TextCaseFormat::UpperCase, "light", "LİGHT", "tr-TR"},
        {TextCaseFormat::SentenceCase, "  this IS one. and TWO  ", "This is one. And two"},
        {TextCaseFormat::SentenceCase, "done.", "Done."},
        {TextCaseFormat::SentenceCase, "a..b", "A..B"},
        {TextCaseFormat::SentenceCase, " \t", ""},
        {TextCaseFormat::TitleCase, "HELLO wORLD", "Hello World"},
    };
    for (const auto& [format, text, expected, culture] : cases)
        EXPECT_EQ(TextUtility::ToCase(text, format, *engine::Locale::Find(culture)), expected) << text;
    EXPECT_THROW(TextUtility::ToCase("x", TextCaseFormat(5)), std::out_of_range);
}

TEST(TextUtility, RightToLeft) {
    EXPECT_TRUE(TextUtility::IsAnyCharacterRightToLeft("12 אב"));
    EXPECT_TRUE(TextUtility::IsAnyCharacterRightToLeft("a\u200F"));
    // Neither the left-to-right mark nor a Hebrew point counts, though the right-to-left mark
    // above does.
    EXPECT_FALSE(TextUtility::IsAnyCharacterRightToLeft("12 ab\u200E\u05BF"));
    EXPECT_TRUE(TextUtility::IsCharacterRAndAlCat("a\U0001091B", 1)) << "a letter of two units";
    // Index 0 lies outside an empty text, which gives false and no error.
    EXPECT_FALSE(TextUtility::IsCharacterRAndAlCat("", 0));
}
