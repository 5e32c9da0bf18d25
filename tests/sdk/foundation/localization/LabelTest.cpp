/*
 * Checks how labels turn keys, parameters and literal texts into what is shown, and how they fit
 * it into their box. The fixture starts the localization service with sample texts and a screen,
 * and Add() puts a label on it. Tests then change the language, the box or the wrapping and read
 * back the text, the font and its size. After resizing a box they run a frame, while texts and
 * languages are expected to take effect at once.
 */
#include "sdk/foundation/localization/Label.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/text/Text.h"
#include "sdk/foundation/localization/LocalizedTextMesh.h"
#include "tests/support/Screen.h"
#include "tests/support/SpokenTexts.h"

using namespace engine;
using Quorvane::IContentContainer;
using Quorvane::Localization::LocalizedTextMesh;
using Quorvane::Localization::Internal::WrapMode;
using Quorvane::UI::Label;

namespace {

// The label writes its line breaks into the text itself, so counting them is enough. An empty text
// counts as one line.
size_t Lines(const std::string& text) {
    return 1 + size_t(std::ranges::count(text, '\n'));
}

struct Labels : testing::Test {
    Quorvane::Localization::ILocalizationService& speech = StartSpeaking();
    Screen screen;

    Label* Add(float width, float height, int fontSize = 40) {
        SceneObject* object = Element("Label", screen).Size(width, height);
        // A label that is active without a font reports an error, as WaitsForTheSdk shows, so font
        // and size are set while the object is inactive.
        object->SetActive(false);
        auto* label = object->Add<Label>();
        label->SetFont(Font::BuiltIn());
        label->defaultFontSize = fontSize;
        object->SetActive(true);
        return label;
    }
};

}  // namespace

TEST_F(Labels, SpeakTheLanguageOfThePlayer) {
    Label* label = Add(800, 100);
    label->SetText("target", {"3", "5"});
    EXPECT_EQ(label->Text(), "TARGET 3/5");
    speech.SetActiveLanguage("Polish");
    EXPECT_EQ(label->Text(), "CEL 3/5");
    speech.SetActiveLanguage("Arabic");
    // The label holds right-to-left text already in the order of display, so the expected text is
    // reordered too.
    EXPECT_EQ(label->Text(), VisualOrder("الهدف 3/5"));

    label->SetText("cancel");
    EXPECT_EQ(label->Text(), VisualOrder("إلغاء"));
    label->SetParameters({"7"});
    // The parameters survived the change of key, and a shorter list replaces only the leading
    // ones: {"3", "5"} with {"7"} becomes {"7", "5"}.
    EXPECT_EQ(label->Parameters(), (std::vector<std::string>{"7", "5"}));

    Destroy(label->Host());
    RunFrames(1);
    // The label is gone by now, and the switch must not reach it.
    speech.SetActiveLanguage("Polish");
}

TEST_F(Labels, ListenToARestartedSdkAndTakeTheSizeTheyGotWhileHidden) {
    Label* label = Add(800, 100);
    label->SetText("cancel");
    Core::Deinitialize([] { Core::Initialize(); });
    // The reference in the fixture was taken before the restart, so the service is asked of Core
    // again.
    Core::Localization()->SetActiveLanguage("Polish");
    EXPECT_EQ(label->Text(), "Anuluj");

    label->Host()->SetActive(false);
    label->Area()->SetSize({20, 100});
    RunFrames(1);
    label->Host()->SetActive(true);
    EXPECT_LT(label->fontSize, 20);
}

TEST(Label, WaitsForTheSdk) {
    // Automatic start is turned off, which lets the label exist before there is a service to ask.
    Resources::Provide("Core/config.json", R"({"servicesFacade":{"initializeCoreAutomatically":false},
        "localization":{"languageTranslationsCollection":{"english":{"cancel":"Cancel"}}}})");
    const Screen screen;
    auto* label = Element("Label", screen).With<Label>();
    label->SetText("cancel");
    EXPECT_TRUE(Journal::Has("Font is missing on label \"Label\"!"));
    label->SetFont(Font::BuiltIn());
    EXPECT_EQ(label->Text(), "");
    Core::Initialize();
    EXPECT_EQ(label->Text(), "Cancel");
}

TEST_F(Labels, TakeLiteralTextsAsAnyOtherTextDoes) {
    Label* label = Add(800, 100);
    UiText* plain = label;
    plain->SetText("cancel");
    EXPECT_EQ(label->Text(), "cancel");
    label->SetLocalizedStringKey("target");
    EXPECT_EQ(label->Text(), "cancel") << "still literal";
    label->SetUseNonLocalizedTextInput(false);
    label->SetParameter(1, "5");
    // Parameter 0 was never set and is shown as nothing, hence the bare slash. The index -1 below
    // is ignored.
    EXPECT_EQ(label->Text(), "TARGET /5");
    label->SetParameter(-1, "x");
    EXPECT_EQ(label->Text(), "TARGET /5");

    label->SetTextDirectly("{0} of {2}");
    // {2} needs three parameters and the label has two, so the text is shown unformatted and the
    // mismatch is logged.
    EXPECT_EQ(label->Text(), "{0} of {2}");
    EXPECT_TRUE(Journal::Has("Incorrect parameters count (2) in label"));

    label->SetTextDirectly("one\r\ntwo\u00A0words");
    EXPECT_EQ(label->Text(), "one\ntwo words");
    EXPECT_FALSE(Journal::Has("Could not fetch characters"));

    IContentContainer<int>& number = *label;
    // The text shown at this point is no number, and reads as zero.
    EXPECT_EQ(number.Content(), 0);
    number.SetContent(12);
    EXPECT_EQ(label->Text(), "12");
    EXPECT_EQ(number.Content(), 12);
}

TEST_F(Labels, ShrinkOrWrapToFitTheirBox) {
    Label* label = Add(400, 200);
    label->SetText("hint");
    EXPECT_EQ(Lines(label->Text()), 1u);
    const int shrunk = label->fontSize;
    EXPECT_LT(shrunk, 20);
    // One line shrinks in proportion to the width: a text that is 1000 wide at size 40 would get
    // size 16 in a box of 400. The tolerance of 1 allows for whole font sizes.
    EXPECT_NEAR(shrunk, 40 * 400 / label->labelController.PreferredWidth(), 1);

    label->SetWrapping(WrapMode::Allowed);
    EXPECT_GT(label->fontSize, shrunk + 5);
    EXPECT_GE(Lines(label->Text()), 3u);
    EXPECT_LE(label->UiText::PreferredWidth(), 400);
    EXPECT_LE(label->UiText::PreferredHeight(), 200);

    // This is a plain field, so the label learns of the change only through MarkDirty().
    label->labelController.maxWrapLines = 2;
    label->labelController.MarkDirty();
    EXPECT_EQ(Lines(label->Text()), 2u);

    // The whole hint fits in this width at the default size, so both the wrapping and the
    // shrinking have to be undone.
    UiRect::Of(label->Host())->SetSize({2000, 200});
    RunFrames(1);
    EXPECT_EQ(Lines(label->Text()), 1u);
    EXPECT_EQ(label->fontSize, 40);
}

TEST_F(Labels, BreakRightToLeftTextsFromTheirBeginning) {
    speech.SetActiveLanguage("Arabic");
    Label* label = Add(400, 200);
    label->SetWrapping(WrapMode::Allowed);
    label->SetText("hint");
    const std::string text = label->Text(), firstLine = text.substr(0, text.find('\n'));
    ASSERT_GE(Lines(text), 2u);
    const std::string firstWord = VisualOrder("اضغط"), lastWord = VisualOrder("الأربع");
    // In display order the beginning is on the right: the first word ends the first line, and the
    // last word begins the last line. Breaking the reordered text from its left would swap them.
    EXPECT_TRUE(firstLine.ends_with(firstWord)) << text;
    EXPECT_TRUE(text.substr(text.rfind('\n') + 1).starts_with(lastWord)) << text;
}

TEST_F(Labels, BreakBehindIdeographicCommasWithoutASpace) {
    Label* label = Add(200, 200);
    label->SetWrapping(WrapMode::Allowed);
    // There are no spaces here, so the commas are the only places where this text is expected to
    // break. In the wider box the breaks vanish again.
    label->SetTextDirectly("按住按钮，抬起车头，四轮着地");
    EXPECT_EQ(label->Text(), "按住按钮，\n抬起车头，\n四轮着地");
    UiRect::Of(label->Host())->SetSize({900, 200});
    RunFrames(1);
    EXPECT_EQ(label->Text(), "按住按钮，抬起车头，四轮着地");
}

TEST_F(Labels, ShowAnotherFontWhereTheirOwnLacksLetters) {
    Label* label = Add(800, 100);
    Font* korean = Resources::Find<Font>("LegacyRuntime/Korean.ttf");
    label->SetFont(korean);
    label->SetText("cancel");
    EXPECT_EQ(label->Font(), korean);
    speech.SetActiveLanguage("Arabic");
    // The fallback doesn't replace the font that was set: it returns with a language whose letters
    // it has.
    EXPECT_EQ(label->Font(), Font::BuiltIn());
    speech.SetActiveLanguage("English");
    EXPECT_EQ(label->Font(), korean);
}

TEST_F(Labels, CopiesSpeakForThemselves) {
    Label* label = Add(800, 100);
    label->SetText("target", {"3", "5"});
    Label* copy = Copy(label, screen);
    copy->SetParameter(0, "4");
    // Both follow the switch, while the parameter set on the copy has not touched the original.
    speech.SetActiveLanguage("Polish");
    EXPECT_EQ(label->Text(), "CEL 3/5");
    EXPECT_EQ(copy->Text(), "CEL 4/5");
}

TEST_F(Labels, InTheWorldScaleTheirCharacters) {
    SceneObject* object = SceneObject::Create("Plate");
    auto* mesh = object->Add<Text3D>();
    mesh->characterSize = 0.5f;
    mesh->fontSize = 40;
    auto* plate = object->Add<LocalizedTextMesh>();
    plate->SetMaxHeight(1000);
    plate->SetMaxWidth(1000);
    plate->SetText("cancel");
    EXPECT_EQ(mesh->text, "Cancel");
    EXPECT_EQ(mesh->characterSize, 0.5f);
    plate->SetMaxWidth(plate->labelController.PreferredWidth() * 0.25f);
    // The result is 0.25 itself and not a quarter of the 0.5 set above, so the preferred width is
    // that of characters of size 1.
    EXPECT_NEAR(mesh->characterSize, 0.25f, 0.001f);
}
