#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Types.h"

namespace Quorvane::Utility {

/// An object made by the name of its class.
struct MadeObject {
    std::shared_ptr<void> object;  ///< the whole of it
    const engine::Type* type = nullptr;

    explicit operator bool() const { return object != nullptr; }
    /// Null when it is no T.
    template <class T>
    std::shared_ptr<T> As() const {
        void* part = object ? type->Cast(object.get(), engine::Types::Of<T>()) : nullptr;
        return part ? std::shared_ptr<T>(object, static_cast<T*>(part)) : nullptr;
    }
};

/// Finds classes of the game and the SDK, also by names that they had in earlier releases.
class ReflectionUtility {
public:
    /// By full name; null when absent.
    static const engine::Type* GetType(std::string_view fullName);
    static bool TryGetType(std::string_view fullName, const engine::Type*& type) { return (type = GetType(fullName)); }
    /// The same for stored names: "Namespace.Class, module, Version=...". The module is not looked at.
    static const engine::Type* GetTypeIncludingFormerNames(std::string_view typeName);
    /// The same without an error for a generic class that lacks its module.
    static const engine::Type* FindStoredType(std::string_view typeName);
    /// Throws std::invalid_argument for a former name that is taken.
    static void AddFormerTypeName(const engine::Type& type, std::string_view previousName);

    /// In discovery order, without those of ignored modules.
    static const std::vector<const engine::Type*>& GetAllTypes();
    static const std::vector<const engine::Type*>& GetAllTypesAsEnumerable() { return GetAllTypes(); }

    struct Selection {
        bool includeAbstract = false;
        bool includeInterfaces = false;  ///< with `includeAbstract` only
        std::string module;              ///< empty: all
        std::vector<const engine::Type*> excludingDerivingFrom;
        bool includeBaseType = false;
    };
    /// What derives from or implements a class, in discovery order.
    static std::vector<const engine::Type*> GetInheritingTypes(const engine::Type& baseType,
                                                               const Selection& selection);
    static std::vector<const engine::Type*> GetInheritingTypes(const engine::Type& baseType,
                                                               bool includeAbstract = false,
                                                               bool includeInterfaces = false);

    static bool InheritsOrImplements(const engine::Type& checkedType, const engine::Type& baseType) {
        return checkedType.Is(baseType);
    }

    /// Empty without a type and for abstract classes.
    static MadeObject CreateInstance(const engine::Type* type);
    static MadeObject CreateInstance(std::string_view typeFullName);
    template <class T>
    static std::shared_ptr<T> CreateInstance(std::string_view typeFullName) {
        const engine::Type* type = GetTypeIncludingFormerNames(typeFullName);
        return type ? type->Create<T>() : nullptr;
    }

    static bool IsListOrArray(const engine::ValueType& type) {
        return type.kind == engine::Kind::List || type.kind == engine::Kind::Array;
    }
    static bool IsDictionary(const engine::ValueType& type) { return type.kind == engine::Kind::Map; }
    static const engine::ValueType& GetArrayTypeElementType(const engine::ValueType& type) {
        return IsListOrArray(type) ? *type.Element() : throw std::invalid_argument("Give type is not an array type");
    }
    static engine::Value GetDefaultValue(const engine::ValueType& type) { return engine::Value(type); }

    /// The part of an object that is a T; null when it is none.
    template <class T>
    static T* Cast(const engine::Instance& object) {
        return static_cast<T*>(object.type->Cast(object.object, engine::Types::Of<T>()));
    }

    /// Leaves a module's classes out; false once the classes have been listed.
    static bool TryRegisterIgnoredAssembly(std::string_view moduleName);

    /// "Namespace.Class, module": how stored texts name a class.
    static std::string GetStoredName(const engine::Type& type);
    /// Drops version, culture and key of a stored name.
    static std::string StripAssemblyFullyQualifiedTypeName(std::string_view typeName);
};

}  // namespace Quorvane::Utility
