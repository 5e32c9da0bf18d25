/*
 * Checks the localization service from its start to its end: which language it picks, how a switch
 * is announced, and how texts and fonts are looked up. StartSpeaking starts it with sample texts
 * and takes extra settings as a piece of JSON, as well as the locale of the device.
 * World::StartAfresh() comes before another start within the same test. Switches are heard through
 * registered observers and through the LanguageChanged event.
 */
#include "sdk/foundation/localization/LocalizationService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/text/Format.h"
#include "tests/support/SpokenTexts.h"

using namespace engine;
using namespace Quorvane::Localization;
using testing::ElementsAre;

namespace {

// Notes what it is told. With fails set it throws on a switch and notes nothing, though
// registering still works.
struct Listener : Object, ILanguageChangeObserver {
    bool fails = false;
    std::vector<std::string> heard;

    void OnRegisteredToLanguageChanges() override { heard.push_back("registered"); }
    void OnUnregisteredFromLanguageChanges() override { heard.push_back("unregistered"); }
    void OnLanguageChanged(ILanguage* language) override {
        if (fails) throw std::runtime_error("no ears");
        heard.push_back(language->Name());
    }
};

// There may be no active language, and a null must not be asked for its name.
std::string Active(const ILocalizationService& service) {
    return service.ActiveLanguage() ? service.ActiveLanguage()->Name() : "none";
}

}  // namespace

TEST(Localization, StartsInTheDevicesLanguageOrTheNextBest) {
    // A supported device language is taken first, then the default from the settings, then
    // English. Forcing the default puts it before the device's language. Case doesn't matter in
    // "arabic", and the unsupported "Latin" is passed over.
    const struct {
        const char *locale, *settings, *expected;
    } cases[] = {
        {"pl-PL", "", "Polish"},
        {"de-DE", "", "English"},
        {"de-DE", R"("defaultLanguage":"arabic",)", "Arabic"},
        {"pl-PL", R"("defaultLanguage":"Arabic","forceDefaultLanguage":true,)", "Arabic"},
        {"de-DE", R"("defaultLanguage":"Latin",)", "English"},
    };
    for (const auto& [locale, settings, expected] : cases) {
        // The language is picked at the start, so each case needs a start of its own.
        World::StartAfresh();
        EXPECT_EQ(Active(StartSpeaking(settings, locale)), expected) << locale << " " << settings;
    }
}

TEST(Localization, ASwitchReachesEveryObserverEvenWhenOneFails) {
    auto& service = StartSpeaking();
    Listener first, deaf, last;
    deaf.fails = true;
    // The failing listener stands in the middle, so that one after it proves the switch goes on.
    // The last is registered twice on purpose.
    for (Listener* listener : {&first, &deaf, &last, &last}) service.RegisterILanguageChangeObserver(listener);
    {
        // This one is destroyed while still registered, and the switch below has to pass over it.
        Listener gone;
        service.RegisterILanguageChangeObserver(&gone);
    }
    std::vector<std::string> announced;
    service.LanguageChanged.Subscribe([&](ILanguage* language) { announced.push_back(language->Name()); });

    service.SetActiveLanguage("POLISH");
    // The language is already active, only spelt differently before, so nobody is told again.
    service.SetActiveLanguage("Polish");
    EXPECT_EQ(Active(service), "Polish");
    EXPECT_THAT(first.heard, ElementsAre("registered", "Polish"));
    // The second registration is acknowledged, yet the switch is heard once.
    EXPECT_THAT(last.heard, ElementsAre("registered", "registered", "Polish"));
    EXPECT_THAT(announced, ElementsAre("Polish"));

    service.SetActiveLanguage("Latin");
    Language stranger;
    // The name is supported, but this object is not the service's own, so it is turned down just
    // as "Latin" is.
    stranger.name = "Arabic";
    service.SetActiveLanguage(&stranger);
    EXPECT_EQ(Active(service), "Polish") << "only supported languages of the configuration can be chosen";

    Core::Deinitialize();
    EXPECT_EQ(first.heard.back(), "unregistered");
}

TEST(Localization, CapitalsFollowTheLanguageAndNotThePhone) {
    auto& service = StartSpeaking("", "tr-TR");
    EXPECT_EQ(Active(service), "English");
    // Turkish is not among the sample languages, so English is active and its rules apply. Once
    // the SDK has stopped, those of the phone return, and i becomes a dotted capital.
    EXPECT_EQ(Upper("tip"), "TIP");
    Core::Deinitialize([] {});
    EXPECT_EQ(Upper("tip"), "TİP");
}

TEST(Localization, FindsTextsByKeyOrAnswersWithTheKey) {
    auto& service = StartSpeaking();
    std::string text;
    EXPECT_TRUE(service.TryGetString("cancel", "Arabic", text));
    EXPECT_EQ(text, "إلغاء");
    EXPECT_FALSE(service.TryGetString("no {0}", text));
    // On failure the text is still filled, with the key.
    EXPECT_EQ(text, "no {0}");
    // A key that isn't found is not formatted either, so its braces stay.
    EXPECT_EQ(service.GetStringFormat("no {0}", {"x"}), "no {0}");
    EXPECT_EQ(service.GetStringFormat("target", {"3", "5"}), "TARGET 3/5");
    // The text has two places, and one value is too few: this throws instead of leaving a gap.
    EXPECT_THROW(service.GetStringFormat("target", {"3"}), FormatError);
    EXPECT_EQ(service.GetAllStrings().size(), 3u);
    EXPECT_THAT(service.GetAllLanguageNames(), ElementsAre("English", "Polish", "Arabic"));

    World::StartAfresh();
    auto& explaining = StartSpeaking(R"("returnDebugInfoInLocalizedStrings":true,)");
    EXPECT_EQ(explaining.GetString("x"), "key not found in lang English / x");
    EXPECT_EQ(explaining.GetString("x", nullptr), "language is null / x");
    EXPECT_EQ(explaining.GetString(""), "key is empty");
}

TEST(Localization, AFontIsAskedForEveryLetterOfALanguage) {
    auto& service = StartSpeaking(R"("fontsConfiguration":[{"fontName":"Old","unsupportedLanguages":["English"]}],)");
    Font* korean = Resources::Find<Font>("LegacyRuntime/Korean.ttf");
    const ILanguage *english = service.GetLanguage("English"), *arabic = service.GetLanguage("Arabic");
    EXPECT_TRUE(service.FontSupportsLanguage(Font::BuiltIn(), arabic));
    EXPECT_FALSE(service.FontSupportsLanguage(korean, arabic));
    EXPECT_FALSE(service.FontSupportsLanguage(nullptr, arabic));

    EXPECT_TRUE(service.FontSupportsLanguage(korean, english));
    // The rule in the settings goes by font name, so renaming the font brings it under that rule.
    // The name is put back at the end, because the font belongs to the resources and not to this
    // test.
    const std::string name = std::exchange(korean->name, "Old");
    EXPECT_FALSE(service.FontSupportsLanguage(korean, english)) << "the configuration says so";
    EXPECT_EQ(service.ValidateFontForCurrentLanguage(korean), Font::BuiltIn());
    korean->name = name;
}
