#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// One pass over a JSON text. It stops on the closing bracket of what it has read.
class JsonReader {
public:
    JsonReader(std::string_view json, size_t start) : json(json), at(start) {}

    std::shared_ptr<PropertyTree> ReadDocument();
    /// From behind the opening bracket.
    std::shared_ptr<PropertyTree> ReadObject();
    std::shared_ptr<PropertyTree> ReadArray();

    size_t Position() const { return at; }

private:
    static constexpr int deepest = 256;

    std::shared_ptr<PropertyTree> ReadNested();
    void ReadValue(PropertyTree& into, std::string key);
    void ReadWord(PropertyTree& into, std::string key);
    std::string ReadQuoted();
    std::string ReadEscaped(size_t start);
    void ReadEscape(std::string& text);
    char16_t ReadUnicodeUnit();

    /// The next character that is no blank; 0 at the end.
    char Peek() {
        while (at < json.size() && IsBlank(json[at])) ++at;
        return at < json.size() ? json[at] : '\0';
    }
    static bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

    [[noreturn]] void FailAtCharacter() const;
    [[noreturn]] void Fail(std::string_view what) const;

    std::string_view json;
    size_t at;
    int depth = 0;
};

}  // namespace Quorvane::Serialization::Json
