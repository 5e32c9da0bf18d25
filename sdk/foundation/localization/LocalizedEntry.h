#pragma once
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quorvane::Localization {

/// The key of a text, or a text that is the same in every language.
struct LocalizedEntry {
    bool isValueLocalizedStringKey = true;
    std::string localizedStringKey;
    std::string rawString;

    LocalizedEntry() = default;
    LocalizedEntry(const std::string& text, bool isKey = true) : isValueLocalizedStringKey(isKey) {
        (isKey ? localizedStringKey : rawString) = text;
    }

    /// The key or the literal.
    const std::string& Written() const { return isValueLocalizedStringKey ? localizedStringKey : rawString; }
    /// In the player's language. Without a localization service: as written.
    std::string Value() const { return Value({}, ""); }
    std::string GetTranslatedString() const { return Value(); }
    /// With parameters in the places {0}, {1} ... When they don't fit, the text stays as it is; `complaint` is logged
    /// with their number, the key and the error.
    std::string Value(const std::vector<std::string>& parameters, const char* complaint,
                      const engine::Object* context = nullptr) const;
};

}  // namespace Quorvane::Localization
