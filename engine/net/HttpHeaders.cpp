/*
 * Keeps header lines in a plain list in the order they were added; lookups go through that list
 * and ignore the case of A to Z.
 */
#include "engine/net/Http.h"

namespace engine {

static bool SameName(std::string_view a, std::string_view b) {
    const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::ranges::equal(a, b, {}, small, small);
}

HttpHeaders::HttpHeaders(std::initializer_list<std::pair<std::string, std::string>> given) {
    // Through Set, so of a repeated name only the last value stays.
    for (const auto& [name, value] : given) Set(name, value);
}

void HttpHeaders::Set(std::string_view name, std::string_view value) {
    // The views must not point into these lines, since Remove frees them before Add reads them.
    Remove(name);
    Add(name, value);
}

void HttpHeaders::Remove(std::string_view name) {
    std::erase_if(lines, [&](const auto& line) { return SameName(line.first, name); });
}

void HttpHeaders::Add(std::string_view name, std::string_view value) {
    lines.emplace_back(name, value);
}

bool HttpHeaders::Has(std::string_view name) const {
    return std::ranges::any_of(lines, [&](const auto& line) { return SameName(line.first, name); });
}

std::string HttpHeaders::Get(std::string_view name) const {
    std::string joined;
    // An empty first value still counts: "" and "b" give ", b".
    bool isFirst = true;
    for (const auto& [other, value] : lines) {
        if (!SameName(other, name)) continue;
        joined += (isFirst ? "" : ", ") + value;
        isFirst = false;
    }
    return joined;
}

}  // namespace engine
