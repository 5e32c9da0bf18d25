/*
 * Keeps the shown player name, the input field and the stored name in step. Typing only changes
 * what is displayed; the name is stored and announced when input ends. The label listens to its
 * own static event, so a name entered in one label reaches all of them by the same path.
 */
#include "game/economy/menus/PlayerNameInputLabel.h"

#include "engine/storage/SettingsStore.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/UiText.h"
#include "game/economy/menus/LanguagesPanel.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

static std::string You() {
    return Utils::Localizations::LocalizeString::GetLocalize("you", "you");
}

std::string PlayerNameInputLabel::GetPlayerName() {
    return SettingsStore::Has(PlayerNameKey) ? SettingsStore::GetText(PlayerNameKey) : You();
}

// The upper-case option affects only the substitute for a missing name, never one that was typed.
std::string PlayerNameInputLabel::DefaultName() const {
    return defPlayerNameUpperCase ? Upper(You()) : You();
}

void PlayerNameInputLabel::OnStart() {
    // Players may type what looks like markup.
    if (nameDisplayText) nameDisplayText->richText = false;
    if (nameInputField)
        for (UiText* text : nameInputField->AllBelow<UiText>(Inactive::Include)) text->richText = false;
    ShowName();
    if (nameInputField) {
        nameInputField->changed.Subscribe(this, &PlayerNameInputLabel::OnInputValueChanged);
        nameInputField->ended.Subscribe(this, &PlayerNameInputLabel::OnInputValueEnd);
    }
    OnPlayerNameChanged.Subscribe(this, &PlayerNameInputLabel::DisplayName);
    UI::Languages::LanguagesPanel::LanguageChangedEvent.Subscribe(this, &PlayerNameInputLabel::LanguageChanged);
}

void PlayerNameInputLabel::ShowName() {
    // GetPlayerName would also find a substitute, but without the upper-case option of this label.
    DisplayName(SettingsStore::Has(PlayerNameKey) ? GetPlayerName() : DefaultName());
}

/// Whoever has no name is called "you" everywhere.
void PlayerNameInputLabel::LanguageChanged(const std::string&) {
    if (!SettingsStore::Has(PlayerNameKey)) OnPlayerNameChanged.Raise(DefaultName());
}

void PlayerNameInputLabel::DisplayName(const std::string& playerName) {
    if (nameDisplayText) nameDisplayText->SetText(playerName);
    // Goes through SetSilently because this also runs from inside the field's own change event.
    if (nameInputField) nameInputField->SetSilently(playerName);
}

void PlayerNameInputLabel::OnInputValueChanged(std::string playerName) {
    // Cuts while the player types: a name of 30 plain letters is shown as its first 25.
    DisplayName(Cut16(playerName, MaxNameLength));
}

void PlayerNameInputLabel::OnInputValueEnd(std::string playerName) {
    // An emptied field falls back to the default name. It is stored like any other, so a later
    // change of language leaves it as it is.
    const std::string name = playerName.empty() ? DefaultName() : Cut16(playerName, MaxNameLength);
    SettingsStore::SetText(PlayerNameKey, name);
    OnPlayerNameChanged.Raise(name);
}

DESCRIBE(PlayerNameInputLabel, Component) {
    FIELDS(defPlayerNameUpperCase, nameInputField, nameDisplayText);
}
