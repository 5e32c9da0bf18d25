#pragma once

namespace Quorvane::Privacy {

/// Kinds of consent; a question may be about several.
enum class ConsentType { None = 0, Legal = 1, AdvertisingIdentifier = 2, AgeCompliance = 4, All = 7 };

constexpr ConsentType operator&(ConsentType a, ConsentType b) {
    return ConsentType(int(a) & int(b));
}
constexpr ConsentType operator|(ConsentType a, ConsentType b) {
    return ConsentType(int(a) | int(b));
}
constexpr ConsentType operator~(ConsentType kinds) {
    return ConsentType(~int(kinds)) & ConsentType::All;
}
constexpr ConsentType& operator|=(ConsentType& a, ConsentType b) {
    return a = a | b;
}

/// Whether every one of the wanted kinds is among the others.
constexpr bool Contains(ConsentType kinds, ConsentType wanted) {
    return (kinds & wanted) == wanted;
}

}  // namespace Quorvane::Privacy
