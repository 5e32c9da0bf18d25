#pragma once
#include "sdk/foundation/localization/LocalizedLabelController.h"

namespace Quorvane::UI::Internal {

/// What the game can ask of every localized label, on a canvas or in the world. Changes are shown at once.
class ILabel : public Localization::Internal::ILocalizedLabel {
    using Texts = std::vector<std::string>;
    using WrapMode = Localization::Internal::WrapMode;
    using TextCaseFormat = Utility::TextCaseFormat;

public:
    Localization::Internal::LocalizedLabelController labelController;

    /// Shows the text of a key: SetText("target_counter", {"3", "5"}). Parameters stay until others come.
    void SetText(const std::string& key, const Texts& parameters = {}) { labelController.SetText(key, parameters); }
    /// Shows a text as it stands, in any language.
    void SetTextDirectly(const std::string& text, const Texts& parameters = {}) {
        labelController.SetNonLocalizedText(text, parameters);
    }
    void SetParameter(int index, const std::string& value) { labelController.SetParameterValue(index, value); }

    const Texts& Parameters() const { return labelController.parameters; }
    /// From the first one on; further ones stay.
    void SetParameters(const Texts& now) { labelController.SetParameters(now); }
    void ReplaceParameters(const Texts& now) {
        labelController.parameters = now;
        labelController.MarkDirty();
    }

    /// Keeps showing a literal text until that mode is switched off.
    void SetLocalizedStringKey(const std::string& now) {
        labelController.Change(labelController.localizedStringKey, now);
    }
    const std::string& LocalizedStringKey() const { return labelController.localizedStringKey; }
    const std::string& LocaleKey() const { return LocalizedStringKey(); }
    void SetLocaleKey(const std::string& now) { SetLocalizedStringKey(now); }

    bool UseNonLocalizedTextInput() const { return labelController.useNonLocalizedTextInput; }
    void SetUseNonLocalizedTextInput(bool now) {
        labelController.Change(labelController.useNonLocalizedTextInput, now);
    }
    WrapMode Wrapping() const { return labelController.wrapMode; }
    void SetWrapping(WrapMode now) { labelController.Change(labelController.wrapMode, now); }
    TextCaseFormat CaseFormat() const { return labelController.caseFormat; }
    void SetCaseFormat(TextCaseFormat now) { labelController.Change(labelController.caseFormat, now); }

protected:
    ~ILabel() = default;
};

}  // namespace Quorvane::UI::Internal
