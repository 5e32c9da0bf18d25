/*
 * Shows one language and, when clicked, makes it the active one and tells the listeners. Init
 * fills the button and subscribes to its click, so it should run once for each button.
 * RefreshButton gets the name of the selected language and moves the mark.
 */
#include "game/economy/menus/LanguageButton.h"

#include "engine/text/Locale.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace UI::Languages {

void LanguageButton::Init(const std::string& langName, const std::string& translatedLangName) {
    Host()->name = languageName = langName;
    // The localized label is tried first, because the plain text branch would accept it as well.
    if (auto* label = dynamic_cast<Quorvane::UI::Label*>(title.Get())) {
        using Case = Quorvane::Utility::TextCaseFormat;
        label->SetCaseFormat(toUpper ? Case::UpperCase : Case::Raw);
        label->SetUseNonLocalizedTextInput(true);
        label->SetTextDirectly(translatedLangName);
    } else if (title) {
        title->SetText(toUpper ? Upper(translatedLangName) : translatedLangName);
    }
    if (!button) button = Get<Button>();
    button->clicked.Subscribe(this, &LanguageButton::Clicked);
    // Matches the initial false of selectedState, from which RefreshButton detects changes.
    if (toggle) toggle->SetActive(false);
}

void LanguageButton::Clicked() {
    // The language is switched before the event, so listeners already find the new one active.
    Core::Localization()->SetActiveLanguage(languageName);
    ClickedAction.Raise(languageName);
}

void LanguageButton::RefreshButton(const std::string& lang) {
    const bool isSelected = languageName == lang;
    if (std::exchange(selectedState, isSelected) != isSelected && toggle) toggle->SetActive(isSelected);
}

DESCRIBE(LanguageButton, Component) {
    FIELDS(button, toggle, title, toUpper);
    OPERATIONS(Clicked);
}

}  // namespace UI::Languages
