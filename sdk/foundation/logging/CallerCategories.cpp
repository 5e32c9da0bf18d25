/*
 * Turns the signature of a calling function into the dotted names that category rules are compared
 * with. DottedName cuts the signature down to one name, and CallerCategories lists its prefixes,
 * shortest first.
 */
#include "sdk/foundation/logging/CallerCategories.h"

#include <string_view>

namespace Quorvane::FilteredLogger {

/// "static T* Assets::Cache<T>::Find(int) const [with T = ...]" gives "Assets.Cache.Find".
static std::string DottedName(std::string_view signature) {
    std::string name;
    int depth = 0;  // inside template arguments
    for (const char letter : signature) {
        // A parenthesis among template arguments does not end the name.
        if (letter == '(' && depth == 0) break;
        if (letter == '<') ++depth;
        if (depth == 0) {
            if (letter == ' ' || letter == '*' || letter == '&')
                name.clear();  // all before it is the result's type
            else if (letter != ':')
                name += letter;
            else if (!name.empty() && name.back() != '.')
                name += '.';
        }
        // Lowered only after the letter was looked at, so that the closing '>' stays out of the
        // name.
        if (letter == '>') --depth;
    }
    constexpr std::string_view unnamed = "{anonymous}.";
    for (size_t at; (at = name.find(unnamed)) != std::string::npos;) name.erase(at, unnamed.size());
    return name;
}

std::vector<std::string> CallerCategories(const std::source_location& caller) {
    const std::string name = DottedName(caller.function_name());
    std::vector<std::string> categories;
    for (size_t dot = 0; (dot = name.find('.', dot)) != std::string::npos; ++dot)
        categories.push_back(name.substr(0, dot));
    // Quorvane.Assets.Load gives Quorvane, Quorvane.Assets and itself; Cache.Find has one prefix
    // and gives only Cache.
    if (categories.size() > 1) categories.push_back(name);
    return categories;
}

}  // namespace Quorvane::FilteredLogger
