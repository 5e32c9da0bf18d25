#pragma once
#include <cstddef>

#include "engine/core/ForEach.h"
#include "engine/core/ValueTypes.h"

/// Describing a class to the registry, once, at the end of its source file:
///
///     DESCRIBE(LiftTrigger, engine::Component) {
///         FIELDS(height, speed, hum);
///         OPERATIONS(Show, Hide);
///     }
///
/// A class with private entries says DESCRIBED; in its body.
namespace engine {

/// What DESCRIBE hands to the registry; read on the registry's first use.
struct Description {
    const std::type_info* cpp = nullptr;
    std::string name;       ///< empty: from the C++ name
    const char* file = "";  ///< its folder names the module
    bool isAbstract = false, isInterface = false;
    struct Parent {
        const std::type_info* cpp;
        ptrdiff_t offset;
    };
    std::vector<Parent> parents;
    std::vector<Field> fields;
    std::vector<Operation> operations;
    std::vector<std::any> marks;
    std::vector<const std::type_info*> needs;
    std::vector<std::string> formerNames;
    uint64_t callbacks = 0;
    std::function<void*()> make;
    std::shared_ptr<void> (*own)(void*) = nullptr;
    Object* (*toObject)(void*) = nullptr;

    /// Takes part in the registry from now on.
    static void Add(Description (*write)());
};

/// One bit for each callback that T implements; specialised for components.
template <class T>
struct CallbacksOf {
    static constexpr uint64_t value = 0;
};

namespace detail {
template <class P>
struct ArgumentOf {
    using Type = std::remove_cvref_t<P>;
    static Type& Read(void* value) { return *static_cast<Type*>(value); }
};
template <class T>
struct ArgumentOf<T*> {
    using Type = Ref<T>;
    static T* Read(void* value) { return static_cast<Ref<T>*>(value)->Get(); }
};

template <class T, class Parent>
ptrdiff_t OffsetOf() {
    // Any aligned address will do: nothing is read from it.
    constexpr uintptr_t somewhere = 1 << 16;
    return ptrdiff_t(reinterpret_cast<uintptr_t>(static_cast<Parent*>(reinterpret_cast<T*>(somewhere))) - somewhere);
}

template <class T>
concept InterfaceClass = std::is_abstract_v<T> && !std::is_base_of_v<Object, T> && sizeof(T) == sizeof(void*);
}  // namespace detail

/// Collects one class's entries; the macros below write into it. All of it runs once: what is cold compiles sooner.
template <class T>
struct Describing : Description {
    using Self = T;

    template <class... Parents>
    [[gnu::cold]] static Describing Start(const char* file, std::string name) {
        Describing made;
        made.cpp = &typeid(T);
        made.name = std::move(name);
        made.file = file;
        made.isAbstract = std::is_abstract_v<T>;
        (made.parents.push_back({&typeid(Parents), detail::OffsetOf<T, Parents>()}), ...);
        made.callbacks = CallbacksOf<T>::value;
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            made.make = []() -> void* { return new T(); };
            made.own = [](void* object) -> std::shared_ptr<void> {
                return std::shared_ptr<T>(static_cast<T*>(object));
            };
        }
        if constexpr (std::is_base_of_v<Object, T>)
            made.toObject = [](void* object) -> Object* { return static_cast<T*>(object); };
        return made;
    }

    template <class Value>
    [[gnu::cold]] Field& AddField(const char* fieldName, size_t offset) {
        Field field;
        field.name = fieldName;
        field.type = &ValueTypeOf<Value>();
        field.offset = ptrdiff_t(offset);
        fields.push_back(std::move(field));
        return fields.back();
    }

    template <class C, class R, class... Args>
    void AddOperation(const char* operationName, R (C::*method)(Args...)) {
        AddCall<Args...>(operationName, method);
    }
    template <class C, class R, class... Args>
    void AddOperation(const char* operationName, R (C::*method)(Args...) const) {
        AddCall<Args...>(operationName, method);
    }

    template <class... Needed>
    void AddNeeds() {
        (needs.push_back(&typeid(Needed)), ...);
    }

private:
    template <class... Args, class Method>
    [[gnu::cold]] void AddCall(const char* operationName, Method method) {
        static_assert(sizeof...(Args) <= 2, "operations take at most two arguments");
        Operation operation{operationName, {&ValueTypeOf<typename detail::ArgumentOf<Args>::Type>()...}, nullptr};
        operation.run = [method]([[maybe_unused]] void* object, [[maybe_unused]] void* const* arguments) {
            [&]<size_t... i>(std::index_sequence<i...>) {
                (static_cast<T*>(object)->*method)(detail::ArgumentOf<Args>::Read(arguments[i])...);
            }
            (std::index_sequence_for<Args...>());
        };
        operations.push_back(std::move(operation));
    }
};

}  // namespace engine

/// In the body of a class with private fields or operations.
#define DESCRIBED            \
    template <class Subject> \
    friend void DescribeClass(::engine::Describing<Subject>&)

#define ENGINE_DESCRIBE(describedName, Class, ...)                                                \
    template <class Subject>                                                                      \
    void DescribeClass(::engine::Describing<Subject>&);                                           \
    template <>                                                                                   \
    [[gnu::cold]] void DescribeClass<Class>(::engine::Describing<Class>&);                        \
    [[maybe_unused]] static const bool ENGINE_JOIN(describedClass, __COUNTER__) = [] {            \
        ::engine::Description::Add([]() -> ::engine::Description {                                \
            auto type = ::engine::Describing<Class>::Start<__VA_ARGS__>(__FILE__, describedName); \
            (DescribeClass<Class>)(type); /* in brackets: not those of outer namespaces */        \
            return type;                                                                          \
        });                                                                                       \
        return true;                                                                              \
    }();                                                                                          \
    template <>                                                                                   \
    void DescribeClass<Class>([[maybe_unused]] ::engine::Describing<Class> & type)

/// DESCRIBE(Class, Base, Interfaces...) { entries }
#define DESCRIBE(Class, ...) ENGINE_DESCRIBE("", Class, __VA_ARGS__)
/// An instance of a C++ template, under a name of its own: give it a name by `using` first.
#define DESCRIBE_AS(name, Class, ...) ENGINE_DESCRIBE(name, Class, __VA_ARGS__)

#define ENGINE_SELF std::remove_reference_t<decltype(type)>::Self
#define FIELD(member) type.template AddField<decltype(ENGINE_SELF::member)>(#member, offsetof(ENGINE_SELF, member))
#define ENGINE_FIELD(member) FIELD(member);
#define FIELDS(...) ENGINE_FOR_EACH(ENGINE_FIELD, __VA_ARGS__) static_assert(true)
#define ENGINE_OPERATION(method) type.AddOperation(#method, &ENGINE_SELF::method);
#define OPERATIONS(...) ENGINE_FOR_EACH(ENGINE_OPERATION, __VA_ARGS__) static_assert(true)
/// One of several overloads, or another name: OPERATION_AS(SetActive, &SceneObject::SetActive).
#define OPERATION_AS(name, method) type.AddOperation(#name, method)
#define NEEDS(...) type.template AddNeeds<__VA_ARGS__>()
#define MARK(...) type.marks.emplace_back(__VA_ARGS__)
#define FORMERLY(name) type.formerNames.emplace_back(name)
/// A class that only names operations, for others to implement.
#define IS_INTERFACE type.isInterface = true

/// The full names of classes that come first when the registry lists them, in this order.
#define TYPE_ORDER(...)                                                      \
    [[maybe_unused]] static const bool ENGINE_JOIN(typeOrder, __COUNTER__) = \
        (::engine::detail::SetTypeOrder({__VA_ARGS__}), true)

namespace engine::detail {
void SetTypeOrder(std::vector<std::string> names);
}
