#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/ForEach.h"

namespace engine {

/// The members of an enumeration by name. Names are stored and sent, letter for letter.
class EnumType {
public:
    struct Member {
        std::string name;
        int64_t value;
    };

    std::string name, fullName;
    bool isFlags = false;
    std::vector<Member> members;

    /// A value without a member gives its number; flags give "A, B".
    std::string NameOf(int64_t value) const;
    /// A member's name or a whole number, blanks around ignored.
    std::optional<int64_t> Parse(std::string_view text, bool ignoreCase = false) const;

    /// Null for an enumeration that nobody described.
    static const EnumType* Of(const std::type_info& cpp);

    /// Used by ENUM and FLAGS.
    EnumType(const std::type_info& cpp, bool isFlags, std::vector<Member> members);
};

template <class E>
std::string NameOf(E value) {
    const EnumType* type = EnumType::Of(typeid(E));
    return type ? type->NameOf(int64_t(value)) : std::to_string(int64_t(value));
}

template <class E>
std::optional<E> Parse(std::string_view text, bool ignoreCase = false) {
    const EnumType* type = EnumType::Of(typeid(E));
    const auto value = type ? type->Parse(text, ignoreCase) : std::nullopt;
    return value ? std::optional<E>(E(*value)) : std::nullopt;
}

}  // namespace engine

#define ENGINE_ENUM_MEMBER(member) {#member, int64_t(Enumeration::member)},
#define ENGINE_ENUM(E, isFlags, ...)                                                                       \
    [[maybe_unused]] static const ::engine::EnumType ENGINE_JOIN(describedEnum, __COUNTER__) = [] {        \
        using Enumeration = E;                                                                             \
        return ::engine::EnumType(typeid(E), isFlags, {ENGINE_FOR_EACH(ENGINE_ENUM_MEMBER, __VA_ARGS__)}); \
    }()

/// ENUM(BonusType, doubleCoins, revive); at namespace level of one source file.
#define ENUM(E, ...) ENGINE_ENUM(E, false, __VA_ARGS__)
/// The same for an enumeration whose members can be combined.
#define FLAGS(E, ...) ENGINE_ENUM(E, true, __VA_ARGS__)
