/*
 * Keeps a table of described enumerations and turns their values into names and back. Each
 * description made by the public constructor enters a copy of itself into the table, where Of
 * finds it by C++ type. NameOf and Parse work on the member list, and Parse reads back the names,
 * flag lists and plain numbers that NameOf writes.
 */
#include "engine/core/Enums.h"

#include <algorithm>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Types.h"

namespace engine {

namespace {
bool SameLetters(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) {
        return std::tolower(static_cast<unsigned char>(x)) == std::tolower(static_cast<unsigned char>(y));
    });
}

std::string_view WithoutBlanks(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

std::unordered_map<std::type_index, const EnumType*>& Enums() {
    // Created on first use, because descriptions are static objects of other source files and may
    // be built before this one's. It is never deleted, so it also outlasts them at exit.
    static auto* enums = new std::unordered_map<std::type_index, const EnumType*>;
    return *enums;
}
}  // namespace

EnumType::EnumType(const std::type_info& cpp, bool isFlags, std::vector<Member> members)
    : fullName(Types::ReadableName(cpp)), isFlags(isFlags), members(std::move(members)) {
    // Erases one colon and turns the other into a dot, so a::b becomes a.b.
    for (size_t at; (at = fullName.find("::")) != std::string::npos; fullName[at] = '.') fullName.erase(at, 1);
    name = fullName.substr(fullName.rfind('.') + 1);
    Enums()[cpp] = new EnumType(*this);
}

const EnumType* EnumType::Of(const std::type_info& cpp) {
    const auto found = Enums().find(cpp);
    return found == Enums().end() ? nullptr : found->second;
}

std::string EnumType::NameOf(int64_t value) const {
    for (const Member& member : members)
        if (member.value == value) return member.name;
    if (!isFlags || value == 0) return std::to_string(value);

    std::vector<const Member*> parts;
    int64_t rest = value;
    // Goes backwards so that a combination listed after its parts wins: with a=1, b=2, both=3,
    // c=4, the value 7 gives "both, c". Inserting at the front restores the order of declaration.
    for (size_t i = members.size(); i-- > 0 && rest;) {
        const Member& member = members[i];
        if (member.value == 0 || (rest & member.value) != member.value) continue;
        parts.insert(parts.begin(), &member);
        rest &= ~member.value;
    }
    // A bit without a name turns the whole value into a number, so nothing is lost.
    if (rest) return std::to_string(value);
    std::string text;
    for (const Member* part : parts) text += (text.empty() ? "" : ", ") + part->name;
    return text;
}

std::optional<int64_t> EnumType::Parse(std::string_view text, bool ignoreCase) const {
    text = WithoutBlanks(text);
    if (text.empty()) return std::nullopt;
    if (isFlags && text.find(',') != std::string_view::npos) {
        int64_t all = 0;
        while (true) {
            const size_t comma = text.find(',');
            // Each part may be a name or a number; an empty one, as in "a,", makes the whole text
            // fail.
            const auto part = Parse(text.substr(0, comma), ignoreCase);
            if (!part) return std::nullopt;
            all |= *part;
            if (comma == std::string_view::npos) return all;
            text.remove_prefix(comma + 1);
        }
    }
    for (const Member& member : members)
        if (ignoreCase ? SameLetters(member.name, text) : member.name == text) return member.value;

    const std::string digits(text);
    char* end = nullptr;
    errno = 0;
    const int64_t number = std::strtoll(digits.c_str(), &end, 10);
    // Refuses numbers out of range, through errno, and text left over, as in "12x". The number
    // need not belong to a member.
    return errno == 0 && *end == 0 ? std::optional(number) : std::nullopt;
}

}  // namespace engine
