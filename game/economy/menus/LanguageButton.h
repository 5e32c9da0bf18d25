#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Button;
class UiText;
}  // namespace engine

namespace UI::Languages {

/// A language on the languages board: a click lets the game speak it.
class LanguageButton : public engine::Component {
public:
    engine::Event<const std::string&> ClickedAction;  ///< the language's name

    engine::Ref<engine::Button> button;       ///< none: the one on the own object
    engine::Ref<engine::SceneObject> toggle;  ///< marks the active language
    engine::Ref<engine::UiText> title;
    bool toUpper = true;

    std::string languageName;

    void Init(const std::string& langName, const std::string& translatedLangName);
    void Clicked();
    void RefreshButton(const std::string& lang);

private:
    bool selectedState = false;
};

}  // namespace UI::Languages
