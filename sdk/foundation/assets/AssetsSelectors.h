#pragma once
#include "sdk/foundation/config/ConfigSelectors.h"
#include "sdk/foundation/core/EditorMarkers.h"

/// Marks of settings fields that name a resource; for editing tools.
namespace Quorvane::Assets::Selectors {

struct AssetsResourceSelectorAttribute : Quorvane::Config::ConfigValueSelectorAttribute {
    AssetsResourceSelectorAttribute() : ConfigValueSelectorAttribute{"CoreAssets/resources", "identifier"} {}
};

struct AssetsResourceVariantSelectorAttribute : SelectorAttribute {
    std::vector<std::string> Elements() const override { return {}; }
};

}  // namespace Quorvane::Assets::Selectors
