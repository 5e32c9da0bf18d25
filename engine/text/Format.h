#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Enums.h"
#include "engine/core/FormatError.h"
#include "engine/text/Locale.h"

namespace engine {

/// A value to be written as text: none, bool, number, character, text, enumeration member, date or span.
class FormatValue {
public:
    struct Whole {
        int64_t value;  ///< of an unsigned number: its bits
        uint8_t bytes;
        bool isSigned;
    };
    std::variant<std::monostate, bool, Whole, float, double, long double, std::string, DateTime, TimeSpan> held;

    FormatValue() = default;
    FormatValue(std::nullptr_t) {}
    FormatValue(bool value) : held(value) {}
    FormatValue(char value) : held(std::string(1, value)) {}
    FormatValue(char32_t value);
    FormatValue(char16_t value) : FormatValue(char32_t(value)) {}
    FormatValue(float value) : held(value) {}
    FormatValue(double value) : held(value) {}
    FormatValue(long double value) : held(value) {}
    FormatValue(DateTime value) : held(value) {}
    FormatValue(TimeSpan value) : held(value) {}
    FormatValue(const char* value) {
        if (value) held = std::string(value);
    }
    FormatValue(std::string_view value) : held(std::string(value)) {}
    FormatValue(std::string value) : held(std::move(value)) {}
    template <std::integral T>
    FormatValue(T value) : held(Whole{int64_t(value), sizeof(T), std::is_signed_v<T>}) {}
    template <class E>
    requires std::is_enum_v<E> FormatValue(E value) : held(NameOf(value)) {}
    template <class T>
    FormatValue(const std::optional<T>& value) {
        if (value) *this = FormatValue(*value);
    }
};

/// One value: "N0", "F2", "D2", "P0", "x4", patterns of 0 # , . and letters, date patterns, s, o, T, c.
/// Decimals are rounded half away from zero, as one does on paper.
std::string ToText(const FormatValue& value, std::string_view spec = "", const Locale& locale = Locale::Current());

/// `{n}`, `{n:spec}`, `{n,width:spec}`, `{{`, `}}`. Throws FormatError for a number without a value and for lone
/// braces.
std::string FormatList(std::string_view pattern, const std::vector<FormatValue>& values,
                       const Locale& locale = Locale::Current());
template <class T>
std::string FormatList(std::string_view pattern, const std::vector<T>& values,
                       const Locale& locale = Locale::Current()) {
    return FormatList(pattern, std::vector<FormatValue>(values.begin(), values.end()), locale);
}

/// Format("{0:N0} m", metres), Format("{0}", stored, Locale::Invariant()): a locale comes last.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    std::vector<FormatValue> values;
    const Locale* locale = nullptr;
    [[maybe_unused]] const auto take = [&]<class T>(const T& arg) {
        if constexpr (std::is_same_v<T, Locale>)
            locale = &arg;
        else
            values.emplace_back(arg);
    };
    (take(args), ...);
    return FormatList(pattern, values, locale ? *locale : Locale::Current());
}

}  // namespace engine
