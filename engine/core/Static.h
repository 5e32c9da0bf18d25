#pragma once
#include <type_traits>
#include <utility>

namespace engine {

namespace detail {
/// Keeps a list of all class-wide values, so that a new process life can start them afresh.
class StaticBase {
public:
    static void ResetAll();

protected:
    StaticBase();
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
    T& Get() { return value; }
    T operator->() const
        requires std::is_pointer_v<T>
    {
        return value;
    }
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
    explicit(sizeof...(Args) == 0) Static(Args&&... args) : T(std::forward<Args>(args)...) {
        if constexpr (std::is_copy_constructible_v<T>) first = new T(Get());
    }

    T& Get() { return *this; }
    template <class U>
    T& operator=(U&& now) {
        return static_cast<T&>(*this) = std::forward<U>(now);
    }

private:
    void Reset() override {
        if constexpr (std::is_copy_constructible_v<T>)
            Get() = *first;
        else
            Get() = T();
    }
    const T* first = nullptr;  // lives as long as the process
};

}  // namespace engine
