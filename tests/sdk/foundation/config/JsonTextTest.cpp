/*
 * Tests the layer between JSON text and property trees. ThereAndBack parses a text and writes it
 * again, ErrorOf yields the parser's message, and tables of cases fix what is tolerated and what
 * is refused. Further tests cover number syntax, pretty printing and parsing from the middle of a
 * text. At the end, cut and altered texts check that input is either read or refused with
 * InvalidJsonFormatException.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/core/Journal.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonProperty.h"

using namespace Quorvane;
using namespace Quorvane::Serialization::Json;
using engine::Journal;

namespace {

std::string ThereAndBack(std::string_view json) {
    return Json::GetJsonFromPropertyTree(*Json::GetPropertyTreeFromJson(json));
}

// Catches only the format exception, so an error of another type escapes and fails the test that
// called.
std::string ErrorOf(std::string_view json) {
    try {
        Json::GetPropertyTreeFromJson(json);
        return "no error";
    } catch (const InvalidJsonFormatException& error) {
        return error.what();
    }
}

}  // namespace

TEST(JsonText, ReadsAndWritesCompactly) {
    // Blank text counts as an empty object, and anything behind the closing bracket is ignored.
    // Numbers keep their spelling, as 1.50 shows. Plain values are written before nested ones,
    // even in arrays, so the 3 moves ahead of [2,[]]. A comma may be missing after a quote or a
    // bracket, though not after a bare number.
    const std::pair<const char*, const char*> cases[] = {
        {"", "{}"},
        {" \r\n\t", "{}"},
        {"{ }", "{}"},
        {"[]", "[]"},
        {R"({"a": 1.50, "b" :true,"c":null, "d":"x"} and more)", R"({"a":1.50,"b":true,"c":null,"d":"x"})"},
        {"[ 1, [2,[ ]], {\"k\":\"v\"}, 3 ]", R"([1,3,[2,[]],{"k":"v"}])"},
        {R"({"a":{} "b":"x" "c":1,,})", R"({"b":"x","c":1,"a":{}})"},
        {R"({"\u00e9\n":"\"\\\/\b\f\r\t \ud83d\ude97"})", "{\"é\\n\":\"\\\"\\\\/\\b\\f\\r\\t 🚗\"}"},
        {"{\"a\":\"\xE2\x80\xA8\x7F\"}", R"({"a":"\u2028\u007f"})"}};
    for (const auto& [json, written] : cases) EXPECT_EQ(ThereAndBack(json), written) << json;
}

TEST(JsonText, KeepsTextsWithTheirKinds) {
    // The bare word is logged but accepted as a string, so it comes back in quotes, while 1e5
    // keeps its form and the quoted "1" stays a string.
    const auto tree = Json::GetPropertyTreeFromJson(R"([true, 1e5, null, "1", word])");
    EXPECT_TRUE(tree->HasSequentialLayout);
    using enum JsonObjectType;
    const JsonObjectType kinds[] = {Boolean, Number, Null, String, String};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(JsonProperty::TypeOf(*tree->GetProperty(std::to_string(i))), kinds[i]) << i;
    EXPECT_TRUE(Journal::Has("The value word is not a proper unescaped value in JSON."));
    EXPECT_EQ(Json::GetJsonFromPropertyTree(*tree), R"([true,1e5,null,"1","word"])");
}

TEST(JsonText, KeepsTheFirstOfTwoEqualKeys) {
    EXPECT_EQ(ThereAndBack(R"({"a":1,"a":2})"), R"({"a":1})");
}

TEST(JsonText, ReportsMalformedTexts) {
    // The first two cases give the message from its start with its position, which counts from
    // zero: the stray colon is character 8. The others give only a telling part. The long run of
    // brackets must end in an error and not exhaust the stack.
    const std::pair<std::string, const char*> cases[] = {
        {"5",
         "JSON error at '0' '5': Read a '5' character, but because currently not parsing neither key, nor value, "
         "this is not allowed."},
        {R"({"a":1, :2})", R"(JSON error at '8' '{"a":1, :2}': Read a ':' character, but there is no key before it.)"},
        {R"({"":2})", "no key before it"},
        {R"({"a":1 "b":2})", "currently parsing unenquoted value"},
        {R"({"a":1 2})", "neither key, nor value"},
        {R"({"a":})", "no value before it"},
        {"[1,]", "no value before it"},
        {R"({"a":[1})", "neither key, nor value"},
        {R"({"a":{"b":1})", "The text ends"},
        {R"({"a":"x)", "The text ends"},
        {R"({"a":"\x"})", "The incoming character 'x' (120) is not a valid escaped character!"},
        {R"({"a":"\u12g4"})", "The incoming unicode sequence '0x12g4' can not be parsed to an integer!"},
        {R"({"a":"\u12)", "The text ends"},
        {R"({"a":"\u1")", "The incoming unicode sequence '0x1\"' can not be parsed to an integer!"},
        {std::string(100'000, '['), "nested too deeply"}};
    for (const auto& [json, error] : cases)
        EXPECT_NE(ErrorOf(json).find(error), std::string::npos) << json.substr(0, 40) << "\n" << ErrorOf(json);
}

TEST(JsonText, TellsNumbersFromWords) {
    for (const char* number : {"0", "-0.5E-3", "12", "1e5", "1.0"}) EXPECT_TRUE(JsonUtility::IsValidJsonNumber(number));
    // Each text breaks the JSON number grammar in some way: "01" has a leading zero, "1." lacks
    // digits after the point, and "1 " ends in a blank.
    for (const char* word : {"", "-", "01", "1.", ".5", "1e+", "+1", "1 ", "0x1"})
        EXPECT_FALSE(JsonUtility::IsValidJsonNumber(word)) << word;
}

TEST(JsonText, PrintsALineForEachValue) {
    // The text value holds a brace, an escaped quote, a comma and a colon, none of which may cause
    // a line break or end the string early.
    EXPECT_EQ(JsonUtility::PrettyPrintJson(R"({"a":[1,2],"b":"{\",:"})"),
              "{\n\t\"a\": [\n\t\t1,\n\t\t2\n\t],\n\t\"b\": \"{\\\",:\"\n}");
    EXPECT_EQ(JsonUtility::PrettyPrintJson("{}"), "{\n\t\n}");
}

TEST(JsonText, ReadsOnFromABracket) {
    size_t end = 0;
    // Parsing starts at 6, just behind the '[' at 5. The end comes back as 9, the index of the
    // matching ']' and not the one after it.
    const auto tree = JsonParser::ParseJsonToPropertyTree(R"({"a":[1,2],"b":3})", 6, end);
    EXPECT_EQ(Json::GetJsonFromPropertyTree(*tree), "[1,2]");
    EXPECT_EQ(end, 9u);
}

/// Whatever comes is read or refused, and what was read survives being written.
TEST(JsonText, SurvivesRandomAndTruncatedTexts) {
    const std::string whole = R"({"a":[1,-2.5e3,"x\u00e9\"y",{"b":null}],"c":{"d":true,"e/f":{}},"g":"ż"})";
    // A fixed seed gives the same texts on each run, so a failure can be repeated.
    std::mt19937 random(7);
    const std::string pieces = "{}[]\",:\\u0019a \n\t-.e";
    int refused = 0;
    for (int i = 0; i < 4'000; ++i) {
        // Odd rounds cut the text at a random length and even rounds keep it whole. The cut may
        // leave nothing, so the loop below checks for empty text before it takes a remainder by
        // its size.
        std::string text = whole.substr(0, i % 2 ? random() % whole.size() : whole.size());
        for (size_t changes = random() % 4; changes > 0 && !text.empty(); --changes)
            text[random() % text.size()] = pieces[random() % pieces.size()];
        try {
            const std::string written = ThereAndBack(text);
            // Compares with the first output, not with the input, because the first pass may
            // reorder values and drop blanks; from then on the text must stay the same.
            EXPECT_EQ(ThereAndBack(written), written) << text;
        } catch (const InvalidJsonFormatException&) {
            ++refused;
        }
    }
    // Makes sure that the changes really damage many texts; otherwise the loop would prove little
    // about refusals.
    EXPECT_GT(refused, 1000);
    // Starts at 1 because empty text is valid and reads as an empty object. Any other shortened
    // form lacks the last brace and has to be refused.
    for (size_t length = 1; length < whole.size(); ++length)
        EXPECT_NE(ErrorOf(whole.substr(0, length)), "no error") << length;
}
