#include "sdk/foundation/config/JsonReader.h"

#include <charconv>
#include <cstring>

#include "engine/text/Text.h"
#include "sdk/foundation/config/InvalidJsonFormatException.h"
#include "sdk/foundation/config/JsonProperty.h"
#include "sdk/foundation/config/JsonUtility.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Serialization::Json {

std::shared_ptr<PropertyTree> JsonReader::ReadDocument() {
    const char first = Peek();
    if (at == json.size()) return std::make_shared<PropertyTree>();
    if (first != '{' && first != '[') FailAtCharacter();
    return ReadNested();
}

std::shared_ptr<PropertyTree> JsonReader::ReadNested() {
    if (++depth > deepest) Fail("Objects and arrays are nested too deeply.");
    auto tree = json[at++] == '{' ? ReadObject() : ReadArray();
    --depth;
    return tree;
}

std::shared_ptr<PropertyTree> JsonReader::ReadObject() {
    auto tree = std::make_shared<PropertyTree>();
    while (true) {
        const char c = Peek();
        if (c == '}') return tree;
        if (c == ',') {
            ++at;
        } else if (c == '"') {
            std::string key = ReadQuoted();
            if (Peek() != ':' || key.empty()) FailAtCharacter();
            ++at;
            ReadValue(*tree, std::move(key));
        } else {
            FailAtCharacter();
        }
    }
}

std::shared_ptr<PropertyTree> JsonReader::ReadArray() {
    auto tree = std::make_shared<PropertyTree>();
    tree->HasSequentialLayout = true;
    if (Peek() == ']') return tree;
    for (size_t index = 0;; ++index) {
        ReadValue(*tree, std::to_string(index));
        const char c = Peek();
        if (c == ']') return tree;
        if (c != ',') FailAtCharacter();
        ++at;
    }
}

/// Leaves the position behind the value.
void JsonReader::ReadValue(PropertyTree& into, std::string key) {
    const char c = Peek();
    if (c == '"') {
        into.AddProperty(std::move(key), std::make_shared<JsonProperty>(ReadQuoted()));
    } else if (c == '{' || c == '[') {
        into.AddPropertyTree(std::move(key), ReadNested());
        ++at;
    } else {
        ReadWord(into, std::move(key));
    }
}

static JsonObjectType KindOf(std::string_view word) {
    if (JsonUtility::IsValidJsonNumber(word)) return JsonObjectType::Number;
    if (word == "true" || word == "false") return JsonObjectType::Boolean;
    if (word == "null") return JsonObjectType::Null;
    Log::Error("The value " + std::string(word) +
               " is not a proper unescaped value in JSON. This will throw exceptions in future updates");
    return JsonObjectType::String;
}

void JsonReader::ReadWord(PropertyTree& into, std::string key) {
    const size_t start = at;
    while (at < json.size() && !IsBlank(json[at]) && !std::strchr(",}]{[\"", json[at])) ++at;
    const std::string_view word = json.substr(start, at - start);
    const char next = Peek();
    if (word.empty() && at < json.size())
        Fail(std::string("Read a '") + next + "' character, but there is no value before it.");
    if (next == '"') Fail("Read a '\"' character, but currently parsing unenquoted value, this is not allowed!");
    if (next != ',' && next != '}' && next != ']') FailAtCharacter();
    into.AddProperty(std::move(key), std::make_shared<JsonProperty>(std::string(word), KindOf(word)));
}

std::string JsonReader::ReadQuoted() {
    const size_t start = ++at;
    const void* quote = std::memchr(json.data() + start, '"', json.size() - start);
    if (!quote) {
        at = json.size();
        FailAtCharacter();
    }
    const size_t end = static_cast<const char*>(quote) - json.data();
    if (std::memchr(json.data() + start, '\\', end - start)) return ReadEscaped(start);
    at = end + 1;
    return std::string(json.substr(start, end - start));
}

std::string JsonReader::ReadEscaped(size_t start) {
    std::string text;
    for (at = start; at < json.size(); ++at) {
        if (json[at] == '"') {
            ++at;
            return text;
        }
        if (json[at] == '\\')
            ReadEscape(text);
        else
            text += json[at];
    }
    FailAtCharacter();
}

/// Leaves the position on the last character of the escape.
void JsonReader::ReadEscape(std::string& text) {
    static constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    if (++at == json.size()) FailAtCharacter();
    if (const size_t letter = letters.find(json[at]); letter != std::string_view::npos) {
        text += meanings[letter];
    } else if (json[at] == 'u') {
        std::u16string units(1, ReadUnicodeUnit());
        const bool isFirstOfPair = units[0] >= 0xD800 && units[0] < 0xDC00;
        if (isFirstOfPair && json.substr(at + 1).starts_with("\\u")) {
            at += 2;
            units += ReadUnicodeUnit();
        }
        text += engine::FromUtf16(units);
    } else {
        const char16_t unit = engine::ToUtf16(json.substr(at, 4)).front();
        throw InvalidJsonFormatException("The incoming character '" + engine::FromUtf16({&unit, 1}) + "' (" +
                                         std::to_string(int(unit)) + ") is not a valid escaped character!");
    }
}

/// From the "u" to the last of its four digits.
char16_t JsonReader::ReadUnicodeUnit() {
    const std::string_view written = json.substr(at + 1, 4);
    std::string_view digits = written;
    while (!digits.empty() && IsBlank(digits.front())) digits.remove_prefix(1);
    while (!digits.empty() && IsBlank(digits.back())) digits.remove_suffix(1);
    uint16_t unit = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
    if (written.size() < 4 || error != std::errc() || end != digits.data() + digits.size())
        throw InvalidJsonFormatException("The incoming unicode sequence '0x" + std::string(written) +
                                         "' can not be parsed to an integer!");
    at += 4;
    return unit;
}

void JsonReader::FailAtCharacter() const {
    if (at >= json.size()) Fail("The text ends within an object, an array or a text.");
    if (json[at] == ':') Fail("Read a ':' character, but there is no key before it.");
    Fail(std::string("Read a '") + json[at] +
         "' character, but because currently not parsing neither key, nor value, this is not allowed.");
}

/// Places are told in UTF-16 units, with the text around them.
void JsonReader::Fail(std::string_view what) const {
    const std::u16string before = engine::ToUtf16(json.substr(0, at));
    const std::u16string around =
        before.substr(before.size() - std::min<size_t>(before.size(), 10)) + engine::ToUtf16(json.substr(at, 4 * 30));
    throw InvalidJsonFormatException("JSON error at '" + std::to_string(before.size()) + "' '" +
                                     engine::FromUtf16(around.substr(0, 30)) + "': " + std::string(what));
}

}  // namespace Quorvane::Serialization::Json
