/*
 * Finds, selects and creates reflected classes. A stored name loses its version details and then
 * its module before it is looked up, first among the registered types and then among former names.
 * The list of types is built on the first call that needs it, so modules to be ignored must be
 * registered before that.
 */
#include "sdk/foundation/config/ReflectionUtility.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/core/Static.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/logging/Log.h"

using engine::Static;
using engine::Type;
using engine::Types;

namespace Quorvane::Utility {

namespace {
Static<std::vector<const Type*>> typeCache;
Static<std::set<std::string>> ignoredModules;
// The transparent comparison lets a string_view be looked up without making a string.
Static<std::map<std::string, const Type*, std::less<>>> formerNames;  // those added while the app runs

std::string_view Trim(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    return text;
}

// "A.B, M" becomes "A.B". A name that ends in ']' has no module behind it: its commas belong to
// the type arguments and must stay. The result is a view into the argument.
std::string_view WithoutModule(std::string_view name) {
    const size_t comma = name.ends_with(']') ? std::string_view::npos : name.rfind(',');
    return Trim(comma == 0 ? name : name.substr(0, comma));
}
}  // namespace

const std::vector<const Type*>& ReflectionUtility::GetAllTypes() {
    // An empty cache counts as not loaded. Engine modules and ignored ones are left out here and
    // do not come back later.
    if (typeCache.empty())
        for (const Type* type : Types::All())
            if (!type->module.starts_with("engine_") && !ignoredModules.contains(type->module))
                typeCache.push_back(type);
    return typeCache;
}

bool ReflectionUtility::TryRegisterIgnoredAssembly(std::string_view moduleName) {
    if (typeCache.empty()) {
        ignoredModules.emplace(moduleName);
        return true;
    }
    Log::Warning("Failed to register assembly '" + std::string(moduleName) +
                 "' to be ignored because type cache is already loaded. Make sure you call "
                 "'TryRegisterIgnoredAssembly' before Core is initialized");
    return false;
}

// Accepts the exact full name only; a type that Types::Find returns for another spelling is
// refused.
const Type* ReflectionUtility::GetType(std::string_view fullName) {
    const Type* type = Types::Find(fullName);
    return type && type->fullName == fullName ? type : nullptr;
}

const Type* ReflectionUtility::FindStoredType(std::string_view typeName) {
    // Needs a variable of its own, because `name` points into it.
    const std::string stored = StripAssemblyFullyQualifiedTypeName(typeName);
    const std::string_view name = WithoutModule(stored);
    // A registered type goes before a former name of the same spelling.
    if (const Type* type = Types::Find(name)) return type;
    const auto former = formerNames.find(name);
    return former == formerNames.end() ? nullptr : former->second;
}

const Type* ReflectionUtility::GetTypeIncludingFormerNames(std::string_view typeName) {
    if (const Type* type = FindStoredType(typeName)) return type;
    // An ending "]]" means type arguments with no module behind them: "Box[[A, M]]" is reported,
    // while an unknown "Box[[A, M]], Core" just gives null.
    if (StripAssemblyFullyQualifiedTypeName(typeName).ends_with("]]"))
        Exceptions::Throw(std::invalid_argument("Invalid type name exception for type '" + std::string(typeName) +
                                                "'. Generic types names are required to have assembly name specified"));
    return nullptr;
}

void ReflectionUtility::AddFormerTypeName(const Type& type, std::string_view previousName) {
    const std::string_view name = WithoutModule(previousName);
    // A former name must not hide a registered type or a former name added earlier, so either
    // clash throws.
    if (Types::Find(name) || !formerNames.emplace(name, &type).second)
        throw std::invalid_argument("The former type name '" + std::string(name) + "' is already taken.");
}

std::vector<const Type*> ReflectionUtility::GetInheritingTypes(const Type& baseType, const Selection& selection) {
    const auto isChosen = [&](const Type* type) {
        return (selection.module.empty() || type->module == selection.module) &&
               (!type->isAbstract || selection.includeAbstract) &&
               (!type->isInterface || (selection.includeAbstract && selection.includeInterfaces)) &&
               (type != &baseType || selection.includeBaseType) && InheritsOrImplements(*type, baseType) &&
               std::ranges::none_of(selection.excludingDerivingFrom,
                                    [&](const Type* excluded) { return InheritsOrImplements(*type, *excluded); });
    };
    std::vector<const Type*> found;
    // A named module is searched in the full list, so engine and ignored modules can be reached
    // that way. Without one the cache is used and, if need be, built, after which
    // TryRegisterIgnoredAssembly refuses.
    std::ranges::copy_if(selection.module.empty() ? GetAllTypes() : Types::All(), std::back_inserter(found), isChosen);
    return found;
}

std::vector<const Type*> ReflectionUtility::GetInheritingTypes(const Type& baseType, bool includeAbstract,
                                                               bool includeInterfaces) {
    return GetInheritingTypes(baseType, {.includeAbstract = includeAbstract, .includeInterfaces = includeInterfaces});
}

// Null gives an empty MadeObject, so the result of a failed lookup can be passed straight in.
MadeObject ReflectionUtility::CreateInstance(const Type* type) {
    return type ? MadeObject{type->Create(), type} : MadeObject();
}
MadeObject ReflectionUtility::CreateInstance(std::string_view typeFullName) {
    return CreateInstance(GetTypeIncludingFormerNames(typeFullName));
}

// Writes "Name, Module", the form that FindStoredType takes apart again.
std::string ReflectionUtility::GetStoredName(const Type& type) {
    return type.fullName + ", " + type.module;
}

// Copies the text one character at a time and skips the listed parts wherever they occur, also
// inside type arguments: "Box[[A, M, Version=1]], Core" becomes "Box[[A, M]], Core".
std::string ReflectionUtility::StripAssemblyFullyQualifiedTypeName(std::string_view typeName) {
    std::string stripped;
    while (!typeName.empty()) {
        size_t length = 0;
        for (const std::string_view part : {", Version=", ", Culture=", ", PublicKeyToken="})
            if (typeName.starts_with(part)) length = std::min(typeName.find_first_of(",]", 1), typeName.size());
        if (length == 0) stripped += typeName[length++];
        typeName.remove_prefix(length);
    }
    return stripped;
}

}  // namespace Quorvane::Utility
