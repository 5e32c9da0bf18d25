#pragma once
#include <concepts>
#include <optional>
#include <string_view>

#include "engine/core/DateTime.h"
#include "engine/text/Locale.h"

/// Reading texts; nothing when a text is no such value. Blanks around are allowed.
namespace engine {

/// Any usual way to write a number: signs in front or behind, brackets as minus, group signs, exponent, currency sign.
/// Whole numbers may have decimals of zeros only.
template <class T>
std::optional<T> ParseNumber(std::string_view text, const Locale& locale = Locale::Invariant());

/// Digits with an optional sign.
template <std::integral T>
std::optional<T> ParseWhole(std::string_view text);

/// "true" or "false" in any case.
std::optional<bool> ParseBool(std::string_view text);

/// "2024-05-31T10:20:30.1234567+02:00", shorter forms of it, "05/31/2024 10:20:30".
std::optional<DateTime> ParseDate(std::string_view text);
/// "[-][days.]hh:mm[:ss[.fffffff]]" or days alone.
std::optional<TimeSpan> ParseSpan(std::string_view text);

}  // namespace engine
