#pragma once
#include <initializer_list>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Containers.h"

namespace engine {

namespace detail {
/// Keeps a list of all class-wide values, so that a new process life can start them afresh.
class StaticBase {
public:
    static void ResetAll();

protected:
    StaticBase();
    StaticBase(const StaticBase&) = delete;
    StaticBase& operator=(const StaticBase&) = delete;
    ~StaticBase() = default;
    virtual void Reset() = 0;

private:
    StaticBase* next;
};
}  // namespace detail

/// A class-wide value that survives scene loads and is back at its first value after World::Restart().
/// Every static that changes is one. A Static of a class has all members of that class itself.
template <class T, bool IsClass = std::is_class_v<T> && !std::is_final_v<T>>
class Static final : detail::StaticBase {
public:
    Static(T first = T()) : value(first), first(first) {}

    operator T&() { return value; }
    operator const T&() const { return value; }
    T& Value() { return value; }
    T operator->() const requires std::is_pointer_v<T> { return value; }
    T& operator=(T now) { return value = now; }

private:
    void Reset() override { value = first; }
    T value;
    const T first;
};

template <class T>
class Static<T, true> final : public T, detail::StaticBase {
public:
    template <class... Args>
    Static(Args&&... args) : T(std::forward<Args>(args)...) {
        if constexpr (IsCopyable<T>::value) first = new T(Value());
    }
    template <class Self = T, class Item = typename Self::value_type>
    requires std::is_constructible_v<Self, std::initializer_list<Item>> Static(
        std::initializer_list<std::type_identity_t<Item>> items)
        : Static(T(items)) {}

    T& Value() { return *this; }
    template <class U = T>
    decltype(auto) operator=(U&& now) {
        return static_cast<T&>(*this) = std::forward<U>(now);
    }
    void operator=(const Static&) requires(!std::is_class_v<T>);  // never there: `= {}` means an empty T

private:
    void Reset() override {
        if constexpr (IsCopyable<T>::value) {
            Value() = *first;
        } else if constexpr (std::is_move_assignable_v<T>) {
            Value() = T();
        } else {
            std::destroy_at(&Value());
            std::construct_at(&Value());
        }
    }
    const T* first = nullptr;  ///< of a class that can be copied; lives as long as the process
};

}  // namespace engine
