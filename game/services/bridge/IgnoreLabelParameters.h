#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Quorvane::Localization {
class ILanguage;
}
namespace Quorvane::UI {
class Label;
}

namespace Utils::Localizations {

/// Takes the parameters from the label beside it in languages whose text has no place for them.
class IgnoreLabelParameters : public engine::Component {
public:
    std::vector<std::string> ignoreLanguages;  ///< names

    void OnCreate() override;

private:
    void Init();
    void LanguageChanged(Quorvane::Localization::ILanguage* language);

    engine::Ref<Quorvane::UI::Label> label;
    std::vector<std::string> defaultParameters;
};

}  // namespace Utils::Localizations
