/*
 * Checks texts that rebuild themselves when their parameters change, and the component that hands
 * them to listeners in each new language. Every edit in the batch raises BecameDirty, while
 * ValueUpdated waits for the batch to end.
 */
#include "sdk/foundation/localization/LocalizedText.h"

#include <gtest/gtest.h>

#include "sdk/foundation/localization/LocalizedTextComponent.h"
#include "tests/support/Frames.h"
#include "tests/support/SpokenTexts.h"

using namespace Quorvane::Localization;
using Quorvane::Localization::Internal::LocalizedTextSetter;

TEST(LocalizedText, FollowsItsParametersOncePerBatch) {
    StartSpeaking();
    LocalizedText text("target");
    int dirty = 0, updated = 0;
    text.BecameDirty.Subscribe([&] { ++dirty; });
    text.ValueUpdated.Subscribe([&] { ++updated; });
    text.BeginBatchEdit();
    // The first parameter is a key and gets translated, the second is taken as it stands. Its
    // "{0}" is overwritten before the batch ends.
    text.SetLocalizedStringParameter(0, "cancel");
    text.SetRawStringParameter(1, "{0}");
    text.SetRawStringParameter(1, "5");
    EXPECT_EQ(updated, 0);
    text.EndBatchEdit();
    EXPECT_EQ(dirty, 3);
    EXPECT_EQ(updated, 1);
    EXPECT_EQ(text.ToString(), "TARGET Cancel/5");

    text.SetRawString("{3}");
    EXPECT_EQ(text.Value(), "{3}") << "no such parameter";
    text.SetRawStringParameter(3, "x");
    EXPECT_EQ(text.Value(), "x");
    // Setting index 3 lengthens the list from two to four, and the skipped index 2 becomes an
    // empty string.
    EXPECT_EQ(text.Parameters(), (std::vector<std::string>{"Cancel", "5", "", "x"}));
}

TEST(LocalizedText, ASetterHandsOnEveryLanguage) {
    auto& speech = StartSpeaking();
    auto* setter = engine::SceneObject::Create("Text")->Add<LocalizedTextSetter>();
    setter->localizedStringKey = "cancel";
    std::string heard;
    setter->textChanged.Subscribe([&](const std::string& text) { heard = text; });
    RunFrames(1);
    EXPECT_EQ(heard, "Cancel");
    // The key in the field is used up once it has been taken over.
    EXPECT_EQ(setter->localizedStringKey, "");
    speech.SetActiveLanguage("Polish");
    EXPECT_EQ(heard, "Anuluj");
    Core::Deinitialize([] { Core::Initialize(); });
    EXPECT_EQ(heard, "Cancel") << "a restarted SDK speaks the phone's language";
    // The service is asked of Core anew, since speech was taken before the restart.
    Core::Localization()->SetActiveLanguage("Polish");
    EXPECT_EQ(heard, "Anuluj");
}
