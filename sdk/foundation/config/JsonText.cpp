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

bool IsPlain(char c) {
    return c >= ' ' && c < 0x7F && c != '"' && c != '\\';
}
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

}  // namespace Quorvane::Serialization::Json
