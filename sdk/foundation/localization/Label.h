#pragma once
#include "engine/ui/UiText.h"

namespace Quorvane::UI {

/// A text on a canvas in the player's language.
class Label : public engine::UiText {
public:
    const std::string& LocalizedStringKey() const { return localizedStringKey; }
    void SetLocalizedStringKey(const std::string& key) { localizedStringKey = key; }

    void SetTextDirectly(const std::string& text) { SetText(text); }
    const std::vector<std::string>& Parameters() const { return parameters; }
    void SetParameters(const std::vector<std::string>& now) { parameters = now; }
    void SetParameter(int index, const std::string& value) {
        if (size_t(index) >= parameters.size()) parameters.resize(size_t(index) + 1);
        parameters[size_t(index)] = value;
    }
    bool UseNonLocalizedTextInput() const { return useNonLocalizedTextInput; }
    void SetUseNonLocalizedTextInput(bool now) { useNonLocalizedTextInput = now; }

private:
    std::string localizedStringKey;
    std::vector<std::string> parameters;
    bool useNonLocalizedTextInput = false;
};

}  // namespace Quorvane::UI
