#pragma once
#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/Enums.h"
#include "engine/core/Values.h"

namespace engine {

struct Description;

/// One described member variable of a class.
class Field {
public:
    std::string name;
    std::string alias;  ///< second name in JSON texts, may be empty
    const ValueType* type = nullptr;
    ptrdiff_t offset = 0;  ///< from the start of the whole object

    bool isPublic = true;
    bool inScene = true, inCopy = true, inJson = true, inInspector = true;
    bool asText = false, withType = false;
    std::optional<std::pair<float, float>> range;
    std::vector<std::any> marks;

    void* Get(void* object) const { return static_cast<char*>(object) + offset; }
    const void* Get(const void* object) const { return static_cast<const char*>(object) + offset; }
    void Set(void* object, const void* value) const { type->Copy(Get(object), value); }

    template <class M>
    const M* Mark() const {
        for (const std::any& mark : marks)
            if (const M* found = std::any_cast<M>(&mark)) return found;
        return nullptr;
    }

    /// Marks, written behind FIELD(...).
    Field& Private() {
        isPublic = inJson = inInspector = false;
        return *this;
    }
    Field& InJson() {
        inJson = true;
        return *this;
    }
    Field& Copied() {
        inScene = inJson = inInspector = false;
        return *this;
    }
    Field& JsonOnly() {
        inScene = inCopy = inInspector = false;
        return *this;
    }
    Field& NotInJson() {
        inJson = false;
        return *this;
    }
    Field& Range(float low, float high) {
        range.emplace(low, high);
        return *this;
    }
    Field& As(std::string other) {
        alias = std::move(other);
        return *this;
    }
    Field& AsText() {
        asText = true;
        return *this;
    }
    Field& WithType() {
        withType = true;
        return *this;
    }
    template <class M>
    Field& With(M mark) {
        marks.emplace_back(std::move(mark));
        return *this;
    }
};

/// An operation of a class that files and messages can call by name.
struct Operation {
    std::string name;
    std::vector<const ValueType*> parameters;  ///< at most two
    std::function<void(void* object, void* const* arguments)> run;
};

/// A class as the registry knows it.
class Type {
public:
    std::string name;      ///< without namespaces
    std::string fullName;  ///< namespaces joined by "."
    std::string module;    ///< the folder's library
    const Type* base = nullptr;
    std::vector<const Type*> interfaces;
    bool isAbstract = false, isInterface = false;
    const std::type_info* cpp = nullptr;
    std::vector<const Type*> needs;  ///< components that must stand beside one of this class

    bool Is(const Type& other) const { return &other == this || ancestors.contains(&other); }
    template <class T>
    bool Is() const;

    /// A new object, or nothing for abstract classes and those that do not derive Base.
    template <class Base>
    std::shared_ptr<Base> Create() const;
    std::shared_ptr<void> Create() const;
    /// The same without an owner; null for abstract classes.
    void* New() const { return make ? make() : nullptr; }
    /// A new engine object without an owner; null when the class is none.
    Object* NewObject() const;
    /// Pointer to the part of a whole object that is another class; null when it is none.
    void* Cast(void* object, const Type& to) const;

    /// Own marks only.
    template <class M>
    const M* Mark() const {
        const auto all = Marks<M>();
        return all.empty() ? nullptr : all.front();
    }
    template <class M>
    std::vector<const M*> Marks() const {
        std::vector<const M*> found;
        for (const std::any& mark : marks)
            if (const M* one = std::any_cast<M>(&mark)) found.push_back(one);
        return found;
    }
    /// Own marks, then those of the base; the first wins.
    template <class M>
    const M* InheritedMark() const {
        const auto all = InheritedMarks<M>();
        return all.empty() ? nullptr : all.front();
    }
    template <class M>
    std::vector<const M*> InheritedMarks() const {
        std::vector<const M*> found;
        for (const Type* type = this; type; type = type->base)
            for (const M* mark : type->template Marks<M>()) found.push_back(mark);
        return found;
    }

    /// Own fields in order of declaration, then the base's.
    const std::vector<engine::Field>& Fields() const { return fields; }
    /// By name, then by alias; null when absent.
    const engine::Field* Field(std::string_view wanted) const;
    /// Also those of the base.
    const std::vector<Operation>& Operations() const { return operations; }
    const Operation* FindOperation(std::string_view wanted) const;
    /// False when there is no such operation or the arguments don't fit it.
    bool Call(void* object, std::string_view operation, const std::vector<Value>& arguments = {}) const;

    /// Whether the class itself or a base below Component implements a callback.
    template <class Callback>
    bool Overrides(Callback callback) const {
        return callbacks >> int(callback) & 1;
    }
    uint64_t callbacks = 0;

private:
    friend class TypeRegistry;

    std::vector<engine::Field> fields;
    std::vector<Operation> operations;
    std::vector<std::any> marks;
    std::unordered_map<const Type*, ptrdiff_t> ancestors;
    std::function<void*()> make;
    std::shared_ptr<void> (*own)(void*) = nullptr;
    Object* (*toObject)(void*) = nullptr;
};

/// The registry of all described classes.
class Types {
public:
    /// By full name, former names included; null when absent.
    static const Type* Find(std::string_view fullName);
    /// By short or full name among the classes that derive `base`; null when absent or ambiguous.
    static const Type* FindBelow(const Type& base, std::string_view name);
    /// An undescribed class gets an entry without fields.
    static const Type& Of(const std::type_info& cpp);
    template <class T>
    static const Type& Of() {
        static const Type& type = Of(typeid(T));
        return type;
    }

    /// All described classes in discovery order: listed by TYPE_ORDER, then by name.
    static const std::vector<const Type*>& All();
    /// What derives or implements `base`, itself left out, in discovery order.
    static std::vector<const Type*> Derived(const Type& base, bool abstractToo = false, bool interfacesToo = false);

    /// Creation by name always states the base that the class must derive; anything else gives nothing.
    template <class Base>
    static std::shared_ptr<Base> Create(std::string_view name) {
        const Type* type = Find(name);
        return type ? type->Create<Base>() : nullptr;
    }

    /// Adds a class that no source file describes, as tests have them.
    static void Ensure(const std::type_info& cpp, Description (*write)());

    /// `ns::Class` of a C++ type.
    static std::string ReadableName(const std::type_info& cpp);
};

template <class T>
bool Type::Is() const {
    return Is(Types::Of<T>());
}

template <class Base>
std::shared_ptr<Base> Type::Create() const {
    const Type& base = Types::Of<Base>();
    if (!Is(base)) return nullptr;
    const std::shared_ptr<void> whole = Create();
    return whole ? std::shared_ptr<Base>(whole, static_cast<Base*>(Cast(whole.get(), base))) : nullptr;
}

}  // namespace engine
