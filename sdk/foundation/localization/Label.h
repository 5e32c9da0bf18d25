#pragma once
#include "engine/ui/UiText.h"

namespace Quorvane::UI {

/// A text on a canvas in the player's language.
class Label : public engine::UiText {
public:
    const std::string& LocalizedStringKey() const { return localizedStringKey; }
    void SetLocalizedStringKey(const std::string& key) { localizedStringKey = key; }

    void SetTextDirectly(const std::string& text) { SetText(text); }
    void SetParameter(int index, const std::string& value) { (void)index, (void)value; }

private:
    std::string localizedStringKey;
};

}  // namespace Quorvane::UI
