/*
 * Checks the language list: its order and its mark, what a choice changes, and which language a
 * start of the game ends up with. StartSpeaking sets up the texts in English, and opening the
 * scene lets the panel apply or correct the stored SelectedLanguage, so the texts have to be
 * started first. A choice goes through the click event of a button and from there to the
 * localization, to the subscribers and back to the board shown before.
 */
#include "game/economy/menus/LanguagesPanel.h"

#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/BoardAnim.h"
#include "game/economy/menus/LanguageButton.h"
#include "tests/support/MainScene.h"
#include "tests/support/SpokenTexts.h"

using namespace engine;
using namespace UI::Languages;
using Board = BoardManager::Board;

namespace {

// The extra fields are pasted in right after originButton, so they have to begin with a comma.
MainScene WithLanguages(const std::string& fields = "") {
    MainScene scene;
    scene.objects = R"({"name": "Page", "components": [{"type": "LanguagesPanel", "originButton": "#Button")" + fields +
                    R"(}], "children": [{"name": "List", "children": [{"name": "Button", "components": [
            {"type": "UiImage"}, {"type": "Button"}, {"type": "LanguageButton", "title": "#Title", "toggle": "#Mark"}],
         "children": [{"name": "Title", "components": [{"type": "UiText"}]}, {"name": "Mark"}]}]}]})";
    return scene;
}

/// The names on the list, the marked one in brackets.
std::string List() {
    std::string list;
    for (SceneObject* button : FindObject("List")->Children()) {
        const std::string title = button->Find("Title")->Get<UiText>()->Text();
        list += button->Find("Mark")->IsActiveSelf() ? "[" + title + "] " : title + " ";
    }
    return list;
}

// The buttons are named after their language, such as Polish, and not after the title they show,
// such as POLSKI.
void Choose(const char* language) {
    FindObject(language)->Get<Button>()->clicked.Raise();
}

}  // namespace

TEST(LanguagesPanel, SpeaksTheChosenLanguageFromThenOn) {
    auto& localization = StartSpeaking();
    // Klingon isn't among the languages and is skipped. Arabic isn't in the order given, so it
    // follows at the end instead of dropping out.
    WithLanguages(R"(, "languageOrder": ["Klingon", "Polish", "English"])").Open();
    // Opening the scene already stores the language in use, before the player has chosen one.
    EXPECT_EQ(SettingsStore::GetText("SelectedLanguage"), "English");
    BoardManager* boards = BoardManager::Instance();
    // Settings is shown first so that there is a board to return to after the choice.
    boards->ShowBoard(Board::settings);
    boards->ShowBoard(Board::languages);
    EXPECT_EQ(List(), "POLSKI [ENGLISH] العربية ");

    std::string told;
    // The names are joined, so a second notice of the same choice would read "PolishPolish". The
    // listener refers to a local variable, so the event must not be raised after this test has
    // ended.
    LanguagesPanel::LanguageChangedEvent.Subscribe([&](const std::string& language) { told += language; });
    Choose("Polish");
    EXPECT_EQ(localization.ActiveLanguage()->Name(), "Polish");
    EXPECT_EQ(told, "Polish");
    EXPECT_EQ(boards->CurrentBoard(), Board::settings);
    EXPECT_EQ(List(), "[POLSKI] ENGLISH العربية ");
}

TEST(LanguagesPanel, ShowsAllLanguagesWhereTheBoardMovesThem) {
    StartSpeaking();
    MainScene scene = WithLanguages();
    // Inserts text before the first place where the other text occurs. If that isn't found, insert
    // throws, so a change to the scene text can't pass unnoticed.
    const auto add = [&](const std::string& before, const std::string& more) {
        scene.objects.insert(scene.objects.find(before), more);
    };
    add(R"({"type": "LanguagesPanel")", R"({"type": "BoardAnim", "additionalControlAnimParent": ["#List"]}, )");
    // The animation sits on the title of the template, 5000 units off when hidden. The buttons
    // made from it carry copies that the board has to know as well, or their titles would stay out
    // of sight.
    add(R"({"type": "UiText"})", R"({"type": "GuiRectAnim", "myDirection": "custom", "hideOrDeltaPos": [5000, 0]}, )");
    scene.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [)" + scene.objects + "]}";
    scene.Open();
    // Shows the board at once, so the end positions can be read without waiting for any frames.
    FindObject("Page")->Get<BoardAnim>()->ShowWithoutAnim();
    for (const SceneObject* button : FindObject("List")->Children())
        EXPECT_EQ(button->Find("Title")->LocalPosition().x, 0);
}

TEST(LanguagesPanel, AppliesTheStoredLanguageIfThereIsSuch) {
    SettingsStore::SetText("SelectedLanguage", "Arabic");
    // Starting the texts alone doesn't look at the stored choice; the panel applies it when the
    // scene opens.
    EXPECT_EQ(StartSpeaking().ActiveLanguage()->Name(), "English");
    WithLanguages().Open();
    EXPECT_EQ(Core::Localization()->ActiveLanguage()->Name(), "Arabic");

    World::StartAfresh();
    // A stored language that no longer exists must not leave the game without texts: English
    // stays, and the useless entry is overwritten.
    SettingsStore::SetText("SelectedLanguage", "Gone");
    StartSpeaking();
    WithLanguages().Open();
    EXPECT_EQ(Core::Localization()->ActiveLanguage()->Name(), "English");
    EXPECT_EQ(SettingsStore::GetText("SelectedLanguage"), "English");
}

TEST(LanguagesPanel, OpensByItselfOnce) {
    StartSpeaking();
    const MainScene scene = WithLanguages(R"(, "showOnFirstLaunch": true)");
    scene.Open();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::languages);
    // English is in use already, yet choosing it must close the list like any other choice. With
    // no board before this one, the way leads to the play menu.
    Choose("English");
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
    // The same scene again stands for a second start, at which the list must not open by itself.
    scene.Open();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
}
