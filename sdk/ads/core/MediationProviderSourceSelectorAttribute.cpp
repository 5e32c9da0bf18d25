/*
 * Lists the classes that can serve as mediation source, as full names to store and as short names
 * to display.
 */
#include "sdk/ads/core/MediationProviderSourceSelectorAttribute.h"

#include "sdk/ads/core/IMediationProviderSource.h"

namespace Quorvane::Advertisements::Configuration {

std::vector<std::string> MediationProviderSourceSelectorAttribute::InsertElements() const {
    std::vector<std::string> names;
    for (const engine::Type* type :
         Utility::ReflectionUtility::GetInheritingTypes(engine::Types::Of<IMediationProviderSource>()))
        if (!type->module.starts_with("tests_")) names.push_back(type->fullName);
    return names;
}

std::vector<std::string> MediationProviderSourceSelectorAttribute::Elements() const {
    // Changed in place, so each display name keeps the index of its full name.
    std::vector<std::string> names = InsertElements();
    std::ranges::transform(names, names.begin(), GetFriendlyName);
    return names;
}

std::string MediationProviderSourceSelectorAttribute::GetFriendlyName(const std::string& typeName) {
    // Without a dot, rfind gives npos and adding 1 wraps to 0, which keeps the whole name.
    const std::string name = typeName.substr(typeName.rfind('.') + 1);
    if (name == "MainMediationProviderSource") return "Mediation";
    if (name == "AlMaxMediationProviderSource") return "AppLovin Max";
    constexpr std::string_view ending = "MediationProviderSource";
    // For example, "FooMediationProviderSource" has 26 characters, loses the 23 of the ending and
    // becomes "Foo".
    return name.ends_with(ending) ? name.substr(0, name.size() - ending.size()) : name;
}

}  // namespace Quorvane::Advertisements::Configuration
