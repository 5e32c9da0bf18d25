#pragma once
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

#include "engine/core/Object.h"

namespace engine {

/// Thrown when an absent reference is used.
struct MissingObject : std::runtime_error {
    explicit MissingObject(const std::type_info& wanted);
};

namespace detail {
struct ObjectSlot {
    Object* object = nullptr;
    uint32_t generation = 1;
};
/// One entry for each living object; slot 0 is never used.
extern ObjectSlot* objectSlots;
}  // namespace detail

/// A reference that reads as nothing once its object is destroyed.
/// Everything kept beyond the running call is a Ref; a plain pointer lives for one call.
template <class T>
class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) { Point(object); }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : slot(other.slot), generation(other.generation) {
        // Unrelated storage of an interface needs no adjustment: the slot names the whole object.
    }

    /// Null when absent.
    T* Get() const {
        const detail::ObjectSlot& entry = detail::objectSlots[slot];
        if (slot == 0 || entry.generation != generation) return nullptr;
        if constexpr (std::is_same_v<std::remove_cv_t<T>, Object>)
            return entry.object;
        else if constexpr (std::is_base_of_v<Object, T>)
            return static_cast<T*>(entry.object);
        else
            return dynamic_cast<T*>(entry.object);
    }

    T* operator->() const {
        if (T* object = Get()) return object;
        throw MissingObject(typeid(T));
    }
    T& operator*() const { return *operator->(); }
    operator T*() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        const void* mine = Whole();
        return mine == other.Whole();
    }
    template <class U>
    bool operator==(U* other) const {
        return Get() == other;
    }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

    /// Equal for equal references while the object lives; for hashed containers.
    size_t Hash() const { return (size_t(generation) << 32) | slot; }

private:
    template <class>
    friend class Ref;

    const void* Whole() const {
        const detail::ObjectSlot& entry = detail::objectSlots[slot];
        return slot != 0 && entry.generation == generation ? entry.object : nullptr;
    }

    void Point(T* object) {
        if (!object) return;
        const Object* whole;
        if constexpr (std::is_base_of_v<Object, T>)
            whole = object;
        else
            whole = dynamic_cast<const Object*>(object);
        if (!whole) return;
        slot = whole->slot;
        generation = detail::objectSlots[slot].generation;
    }

    uint32_t slot = 0;
    uint32_t generation = 0;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return ref.Hash(); }
};
