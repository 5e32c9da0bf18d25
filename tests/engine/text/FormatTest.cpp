/*
 * Tests how values are turned into text by a spec and how patterns are filled in. Tables pair a
 * value and its spec with the exact text expected, covering rounding, grouping, dates, spans and
 * empty values. The locale is passed explicitly for these tables, so their results do not depend
 * on the device.
 */
#include "engine/text/Format.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {
enum class Fuel { Petrol, Diesel };
// Makes the names known to the formatter, so that a value is written as "Diesel" and not as a
// number.
ENUM(Fuel, Petrol, Diesel);
}  // namespace

TEST(Format, WritesValuesBySpec) {
    // Halves round away from zero, as 2.5 to 3, and a result of zero loses its minus sign. In
    // custom specs "0" forces a digit and "#" drops a missing one; digits fill in from the right,
    // so 1234 with 00:00 gives 12:34. With an empty spec a number gets the fewest digits that
    // restore it in its own type, which is why 0.1f is shorter than the same value held as a
    // double.
    struct {
        FormatValue value;
        const char *spec, *text;
    } const cases[] = {
        {1234.5, "N0", "1,235"},
        {1234.5, "N2", "1,234.50"},
        {-1234567, "N0", "-1,234,567"},
        {1234.5, "F2", "1234.50"},
        {5.335, "F2", "5.34"},
        {5.335f, "F2", "5.34"},
        {2.5, "F0", "3"},
        {-0.4, "N0", "0"},
        {0.05, "F1", "0.1"},
        {999.999, "F2", "1000.00"},
        {7, "D2", "07"},
        {-7, "D3", "-007"},
        {7, "00", "07"},
        {123, "00", "123"},
        {0.5, "P0", "50%"},
        {0.5, "P", "50.00%"},
        {10, "x2", "0a"},
        {10, "x4", "000a"},
        {10, "X4", "000A"},
        {int8_t(-1), "x2", "ff"},
        {12.5, "0.##K", "12.5K"},
        {12.0, "0.##K", "12K"},
        {999.999, "0.#K", "1000K"},
        {1234.5, "#,0", "1,235"},
        {0, "#,0", "0"},
        {0, "#", ""},
        {0.25, ".00", ".25"},
        {12.25, ".00", "12.25"},
        {1234567, "#,0.0", "1,234,567.0"},
        {1234, "00:00", "12:34"},

        {0.1f, "", "0.1"},
        {0.1, "", "0.1"},
        {double(0.1f), "", "0.10000000149011612"},
        {34.0f, "", "34"},
        {-0.0, "", "0"},
        {123456789012345.0, "", "123456789012345"},
        {1e15, "", "1E+15"},
        {-1.5e-6, "", "-1.5E-06"},
        {0.00002, "", "0.00002"},
        {std::numeric_limits<double>::quiet_NaN(), "N0", "NaN"},
        {std::numeric_limits<int64_t>::min(), "", "-9223372036854775808"},
        {std::numeric_limits<uint64_t>::max(), "N0", "18,446,744,073,709,551,615"},
        {true, "", "True"},
        {nullptr, "", ""},
        {std::optional<int>(), "", ""},
        {std::optional<int>(3), "", "3"},
        {Fuel::Diesel, "", "Diesel"},
        {U'ż', "", "ż"},
    };
    for (const auto& [value, spec, text] : cases) EXPECT_EQ(ToText(value, spec, Locale::Invariant()), text) << spec;
}

TEST(Format, WritesDatesAndSpans) {
    // The last argument counts units of 100 nanoseconds, so 1,200,000 of them are 0.12 seconds.
    DateTime date = DateTime::Of(2024, 5, 3, 14, 7, 9, 1'200'000);
    // The offset is in minutes: -150 is written as -02:30.
    date.offset = -150;
    struct {
        FormatValue value;
        const char *spec, *text;
    } const cases[] = {
        {date, "yyyy-MM-dd-HHmmss", "2024-05-03-140709"},  {date, "dd.MM.yy", "03.05.24"},
        {date, "HH:mm:ss.fff zzz", "14:07:09.120 -02:30"}, {date, "s", "2024-05-03T14:07:09"},
        {date, "o", "2024-05-03T14:07:09.1200000-02:30"},  {date, "T", "2:07:09 PM"},
        {TimeSpan::Seconds(3725), "", "01:02:05"},         {TimeSpan::Seconds(-90061.5), "c", "-1.01:01:01.5000000"},
    };
    for (const auto& [value, spec, text] : cases) EXPECT_EQ(ToText(value, spec, *Locale::Find("en-US")), text) << spec;
}

TEST(Format, FillsInPatterns) {
    EXPECT_EQ(Format("{1}-{0}-{1}", "a", 2), "2-a-2");
    // Doubled braces give single ones. The inserted text "{1}" is not searched for places again.
    EXPECT_EQ(Format("{{0}} {0}", "{1}"), "{0} {1}");
    // A width of 5 pads on the left and -5 on the right; a longer text would need no padding.
    EXPECT_EQ(Format("[{0,5:F1}] [{0,-5}]", 2), "[  2.0] [2    ]");
    EXPECT_EQ(FormatList("{0}/{1}", std::vector<std::string>{"3", "5"}), "3/5");
    EXPECT_EQ(Format("nothing"), "nothing");
    // Only one argument is given, so {1} asks for too much. The others have broken braces, a bad
    // index or an empty width, and the last one a spec that numbers do not know.
    for (const char* pattern : {"{0}/{1}", "{", "}", "{0", "{0}}", "{}", "{a}", "{-1}", "{0:F{2}", "{0,}", "{0:Q}"})
        EXPECT_THROW(Format(pattern, 1), FormatError) << pattern;
}
