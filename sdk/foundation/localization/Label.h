#pragma once
#include "engine/ui/UiText.h"

namespace Quorvane::UI {

/// A text on a canvas in the player's language.
class Label : public engine::UiText {
public:
    const std::string& LocalizedStringKey() const { return localizedStringKey; }
    void SetLocalizedStringKey(const std::string& key) { localizedStringKey = key; }

private:
    std::string localizedStringKey;
};

}  // namespace Quorvane::UI
