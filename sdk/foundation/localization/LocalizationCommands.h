#pragma once
#include "engine/scene/Component.h"

namespace Quorvane::Localization {

/// A language for a command that a scene file wires to a button.
class LanguageParam : public engine::Component {
public:
    std::string language;
};

/// What buttons can ask of the localization.
class LocalizationCommands : public engine::Component {
public:
    void SetActiveLanguage(LanguageParam* param);
};

/// Older form.
class LocaleCommands : public engine::Component {
public:
    void SetActiveLanguage(LanguageParam* param);
};

}  // namespace Quorvane::Localization
