/*
 * Follows a player's name from the default through typing to the finished value, with a second
 * label that shows when a change reaches others: at the end of editing, not at each letter.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/UiText.h"
#include "game/economy/menus/PlayerNameInputLabel.h"
#include "tests/support/Boards.h"

using namespace engine;

TEST(PlayerNameInputLabel, KeepsTheNameThatThePlayerTyped) {
    const auto place = [](const char* name) {
        return Placed<PlayerNameInputLabel>(SceneObject::Create(name), [](PlayerNameInputLabel& label) {
            label.defPlayerNameUpperCase = true;
            label.nameInputField = SceneObject::Create("Input")->Add<TextInput>();
            label.nameDisplayText = SceneObject::Create("Text")->Add<UiText>();
        });
    };
    PlayerNameInputLabel *label = place("Name"), *other = place("Other name");
    TextInput& field = *label->nameInputField;
    RunFrames(1);
    EXPECT_EQ(field.Text(), "YOU");
    // The default is upper case for display alone, and asking for it stores nothing.
    EXPECT_EQ(PlayerNameInputLabel::GetPlayerName(), "you");
    EXPECT_FALSE(SettingsStore::Has(PlayerNameInputLabel::PlayerNameKey));

    field.SetText("Aleksandra Wielkopolska-Nowak");
    // The limit is 25 characters: 10 for the first name, a space and 14 of the rest.
    EXPECT_EQ(field.Text(), "Aleksandra Wielkopolska-N");
    EXPECT_EQ(other->nameDisplayText->Text(), "YOU") << "still typing";
    field.ended.Raise(field.Text());
    EXPECT_EQ(other->nameDisplayText->Text(), "Aleksandra Wielkopolska-N");
    EXPECT_EQ(PlayerNameInputLabel::GetPlayerName(), "Aleksandra Wielkopolska-N");

    field.SetText("<size=200>A");
    // Obeyed as markup, size 200 would make the text far taller than 50.
    EXPECT_LT(label->nameDisplayText->PreferredHeight(), 50) << "no markup";

    field.ended.Raise("");
    // An empty name brings the default back, now in the upper case that the field shows, so
    // GetPlayerName differs from its first answer.
    EXPECT_EQ(field.Text(), "YOU");
    EXPECT_EQ(PlayerNameInputLabel::GetPlayerName(), "YOU");
}
