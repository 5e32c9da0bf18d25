#include <cstdio>

#include "engine/text/Text.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::Serialization::Json {

namespace {
/// Characters that are invisible or upset other readers.
bool NeedsNumber(char32_t c) {
    static constexpr std::pair<char32_t, char32_t> ranges[] = {
        {0, 0x1F},        {0x7F, 0x9F},     {0xAD, 0xAD},     {0x600, 0x604},   {0x70F, 0x70F},  {0x17B4, 0x17B5},
        {0x200C, 0x200F}, {0x2028, 0x202F}, {0x2060, 0x206F}, {0xFEFF, 0xFEFF}, {0xFFF0, 0xFFFF}};
    return std::ranges::any_of(ranges, [c](auto range) { return c >= range.first && c <= range.second; });
}

bool IsPlain(char c) { return c >= ' ' && c < 0x7F && c != '"' && c != '\\'; }
}  // namespace

std::string Json::Escape(std::string_view text) {
    if (std::ranges::all_of(text, IsPlain)) return std::string(text);
    std::string escaped;
    for (const char32_t c : engine::ToPoints(text)) {
        static constexpr std::u32string_view named = U"\"\\\b\t\n\f\r";
        if (const size_t letter = named.find(c); letter != std::u32string_view::npos) {
            escaped += {'\\', "\"\\btnfr"[letter]};
        } else if (NeedsNumber(c)) {
            char number[8];
            std::snprintf(number, sizeof number, "\\u%04x", unsigned(c));
            escaped += number;
        } else {
            escaped += engine::FromPoints({&c, 1});
        }
    }
    return escaped;
}

std::string Json::Enquote(std::string_view text) {
    std::string quoted(1, '"');
    quoted.append(text);
    quoted += '"';
    return quoted;
}

bool JsonUtility::IsValidJsonNumber(std::string_view text) {
    size_t at = 0;
    const auto take = [&](std::string_view allowed) {
        const bool isThere = at < text.size() && allowed.find(text[at]) != std::string_view::npos;
        at += isThere;
        return isThere;
    };
    const auto takeDigits = [&] {
        const size_t start = at;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') ++at;
        return at > start;
    };
    take("-");
    if (!take("0") && !takeDigits()) return false;
    if (take(".") && !takeDigits()) return false;
    if (take("eE")) {
        take("+-");
        if (!takeDigits()) return false;
    }
    return at == text.size();
}

std::string JsonUtility::PrettyPrintJson(std::string_view text) {
    std::string printed;
    size_t level = 0, backslashes = 0;
    bool isQuoted = false;
    const auto newLine = [&] {
        printed += '\n';
        printed.append(level, '\t');
    };
    for (const char c : text) {
        if (c == '"' && backslashes % 2 == 0) isQuoted = !isQuoted;
        backslashes = c == '\\' ? backslashes + 1 : 0;
        const bool closes = !isQuoted && (c == '}' || c == ']');
        if (closes) {
            level -= level > 0;
            newLine();
        }
        printed += c;
        if (isQuoted) continue;
        if (c == '{' || c == '[') {
            ++level;
            newLine();
        } else if (c == ',') {
            newLine();
        } else if (c == ':') {
            printed += ' ';
        }
    }
    return printed;
}

}  // namespace Quorvane::Serialization::Json
