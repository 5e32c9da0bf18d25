#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class TextInput;
class UiText;
}  // namespace engine

/// Shows the player's name and lets the player type another one. Opponents meet the player under that name.
class PlayerNameInputLabel : public engine::Component {
public:
    static constexpr const char* PlayerNameKey = "PlayerNameForOurGame";
    static constexpr int MaxNameLength = 25;  ///< characters

    static inline engine::Static<engine::Event<const std::string&>> OnPlayerNameChanged;

    bool defPlayerNameUpperCase = false;  ///< of whoever has no name yet
    engine::Ref<engine::TextInput> nameInputField;
    engine::Ref<engine::UiText> nameDisplayText;

    /// "You" in the player's language until there is a name.
    static std::string GetPlayerName();

    void DisplayName(const std::string& playerName);

    void OnStart() override;

private:
    std::string DefaultName() const;
    void ShowName();
    void LanguageChanged(const std::string& newLanguage);
    void OnInputValueChanged(std::string playerName);
    void OnInputValueEnd(std::string playerName);
};
