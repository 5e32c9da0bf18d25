#pragma once
#include <string>
#include <string_view>

#include "engine/core/DateTime.h"
#include "engine/text/Digits.h"
#include "engine/text/Locale.h"

/// What Format is put together from.
namespace engine::detail {

/// All digits; very large and very small numbers with an exponent, unless it is kept away.
std::string PlainNumber(const Digits& number, bool mayHaveExponent, const Locale& locale);
/// N2, F2, P2 or a pattern such as "#,0.##K".
std::string NumberText(Digits number, std::string_view spec, const Locale& locale);
std::string DateText(DateTime date, std::string_view spec, const Locale& locale);
/// [-][days.]hh:mm:ss[.fffffff]
std::string SpanText(TimeSpan span);
/// At least `width` digits.
std::string Padded(uint64_t number, size_t width);

}  // namespace engine::detail
