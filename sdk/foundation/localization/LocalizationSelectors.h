#pragma once
#include "sdk/foundation/core/EditorMarkers.h"

/// Marks of settings fields for editing tools. The running game offers no values.
namespace Quorvane::Localization {

/// A field that holds the name of a language.
struct LanguageSelectorAttribute : SelectorAttribute {
    std::vector<std::string> Elements() const override { return {}; }
};
/// A field that holds the key of a text.
struct LocalizedStringIdentifierSelectorAttribute : SelectorAttribute {
    std::vector<std::string> Elements() const override { return {}; }
};
using LocaleSelectorAttribute = LocalizedStringIdentifierSelectorAttribute;

}  // namespace Quorvane::Localization
