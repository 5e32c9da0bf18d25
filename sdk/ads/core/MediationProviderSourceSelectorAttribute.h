#pragma once
#include "sdk/foundation/core/EditorMarkers.h"

namespace Quorvane::Advertisements::Configuration {

/// Of a field with the full name of an IMediationProviderSource.
struct MediationProviderSourceSelectorAttribute : TypeSelectorAttribute {
    MediationProviderSourceSelectorAttribute() { ShortenTypeNames = AllowEmpty = true; }

    /// The display names of InsertElements, in the same order.
    std::vector<std::string> Elements() const override;
    std::vector<std::string> InsertElements() const override;

    static std::string GetFriendlyName(const std::string& typeName);
};

}  // namespace Quorvane::Advertisements::Configuration
