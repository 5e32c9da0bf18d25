/*
 * Builds the text of a call from its name and arguments and adds it to the journal. RecordCall
 * picks a CallText overload for each argument; those for optionals, lists and maps call CallText
 * again for what they hold.
 */
#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Journal.h"

namespace engine {

// The overload for Value is no template, so it wins over the general one.
class Value;

std::string NumberText(double number);
std::string NumberText(float number);
std::string CallText(const Value& value);

/// A value as the journal shows it: 3, "text", null, ["a", "b"], {key="value"}.
template <class T>
std::string CallText(const T& value) {
    // The order matters: bool is also an integral type and would be written as 1 or 0 further
    // down. A type that fits no branch must bring its own CallText().
    if constexpr (std::same_as<T, bool>)
        return value ? "true" : "false";
    else if constexpr (std::floating_point<T>)
        return NumberText(value);
    else if constexpr (std::integral<T>)
        return std::to_string(value);
    else if constexpr (std::is_enum_v<T>)
        return std::to_string(int64_t(value));
    else if constexpr (std::convertible_to<T, std::string_view>)
        return "\"" + std::string(std::string_view(value)) + "\"";
    else
        return value.CallText();
}
template <class T>
std::string CallText(const std::optional<T>& value) {
    return value ? CallText(*value) : "null";
}
template <class T>
std::string CallText(const std::vector<T>& list) {
    std::string text;
    // Text that is still empty marks the first element, so 1 and 2 give [1, 2] and no elements
    // give [].
    for (const T& value : list) text += (text.empty() ? "" : ", ") + CallText(value);
    return "[" + text + "]";
}
template <class T>
std::string CallText(const Map<std::string, T>& map) {
    std::string text;
    for (const auto& [key, value] : map) text += (text.empty() ? "" : ", ") + key + "=" + CallText(value);
    return "{" + text + "}";
}

/// Writes `Class.method(3, "text", null)` into the journal.
template <class... Args>
void RecordCall(Journal::Kind kind, std::string_view name, const Args&... arguments) {
    std::string text(name);
    text += "(";
    // Empty before the first argument and a comma after it. The fold below runs from left to
    // right, so the arguments keep their order.
    [[maybe_unused]] const char* between = "";
    ((text += between + CallText(arguments), between = ", "), ...);
    Journal::Add(kind, text + ")");
}
template <class... Args>
void RecordSdkCall(std::string_view name, const Args&... arguments) {
    RecordCall(Journal::Kind::Sdk, name, arguments...);
}

}  // namespace engine
