/*
 * Checks that numbers, booleans, dates and time spans are read from text, and that a text with any
 * part out of place gives an empty result instead of half a value. Most tests walk a table of
 * texts and stream the text into the message, so a failing row names itself. Dates and spans are
 * first written with ToText and then read back, so these tests lean on the formatter too.
 */
#include "engine/text/Parse.h"

#include <gtest/gtest.h>

#include "engine/text/Format.h"

using namespace engine;

TEST(Parse, ReadsNumbersInAnyUsualForm) {
    // Commas before the point are dropped without counting digits, so "1,5" is 15, while a comma
    // after the point fails. Too small a number becomes 0, too large a one fails.
    const std::pair<const char*, std::optional<double>> cases[] = {
        {"12", 12},          {" -1.5 ", -1.5},  {"1.5-", -1.5}, {"(3)", -3},         {"1,5", 15},
        {"1,234.5", 1234.5}, {"$5", 5},         {"-$5", -5},    {"($ 5.25)", -5.25}, {"5¤", 5},
        {"1e3", 1000},       {"1.5E-2", 0.015}, {".5", 0.5},    {"5.", 5},           {"0", 0},
        {"1e-999", 0},       {"", {}},          {"-", {}},      {".", {}},           {",5", {}},
        {"1.2,3", {}},       {"1.2.3", {}},     {"--5", {}},    {"(-5)", {}},        {"(5", {}},
        {"1e", {}},          {"5 5", {}},       {"NaN", {}},    {"Infinity", {}},    {"0x10", {}},
        {"1e999", {}},       {"5a", {}},
    };
    for (const auto& [text, number] : cases) EXPECT_EQ(ParseNumber<double>(text), number) << text;
    EXPECT_EQ(ParseNumber<float>("0.1"), 0.1f);
    EXPECT_EQ(ParseNumber<double>("1.234,5", *Locale::Find("de-DE")), 1234.5);
}

TEST(Parse, WholeNumbersMustFit) {
    EXPECT_EQ(ParseNumber<int>("1,000.00"), 1000);
    // The value must be whole, not its spelling: 1.5e1 is 15.
    EXPECT_EQ(ParseNumber<int>("1.5e1"), 15);
    EXPECT_EQ(ParseNumber<int>("-2147483648"), std::numeric_limits<int>::min());
    for (const char* text : {"1.5", "2147483648", "1e99"}) EXPECT_FALSE(ParseNumber<int>(text)) << text;
    EXPECT_FALSE(ParseNumber<uint8_t>("-1"));

    // ParseWhole takes blanks, a sign and leading zeros, but no commas, points, brackets or
    // exponents.
    EXPECT_EQ(ParseWhole<int>(" +007 "), 7);
    EXPECT_EQ(ParseWhole<int64_t>("-9223372036854775808"), std::numeric_limits<int64_t>::min());
    for (const char* text : {"", "-", "1,000", "1.0", "(1)", "1e1", "2147483648"})
        EXPECT_FALSE(ParseWhole<int>(text)) << text;
}

TEST(Parse, Bools) {
    EXPECT_EQ(ParseBool(" TRUE "), true);
    EXPECT_EQ(ParseBool("False"), false);
    // An optional that holds false counts as true here, so this passes only for an empty result.
    for (const char* text : {"1", "", "yes"}) EXPECT_FALSE(ParseBool(text)) << text;
}

TEST(Parse, DatesAndSpansReadBackWhatFormatWrote) {
    DateTime date = DateTime::Of(2024, 2, 29, 23, 59, 58, 1'234'567);
    date.offset = 330;
    const auto read = ParseDate(ToText(date, "o"));
    ASSERT_TRUE(read);
    EXPECT_EQ(*read, date);
    EXPECT_EQ(read->offset, 330);
    // The month comes first, which is why "31/05/2024" fails below.
    EXPECT_EQ(ParseDate("05/31/2024 10:20:30"), DateTime::Of(2024, 5, 31, 10, 20, 30));
    EXPECT_EQ(ParseDate("2024-05-31"), DateTime::Of(2024, 5, 31));
    for (const char* text : {"", "2023-02-29", "2024-05-31T24:00:00", "2024-05-31T10", "31/05/2024", "2024-05-31 x"})
        EXPECT_FALSE(ParseDate(text)) << text;

    // 90061.25 seconds are one day, one hour, one minute and 1.25 seconds, so each part of the
    // written form is in use.
    for (const TimeSpan span : {TimeSpan{0}, TimeSpan{-1}, TimeSpan::Seconds(90061.25)})
        EXPECT_EQ(ParseSpan(ToText(span)), span);
    // A bare number counts days.
    EXPECT_EQ(ParseSpan("3"), TimeSpan::Seconds(3 * 86400));
    for (const char* text : {"", "1:2", "1.", "x", "25:00", "99999999999.00:00"}) EXPECT_FALSE(ParseSpan(text)) << text;
}
