/*
 * Checks a question popup and the logo shown at launch, each built from bare scene objects. The
 * Popup fixture adds to Boards a root with a sliding panel, two texts and two buttons; Logo builds
 * a canvas with one logo for the first launch and one for later ones. Both classes report through
 * a static IsShowed, which falls before the object itself is switched off, so the tests check the
 * flag first and the object after a further wait. World::Restart plays a new launch and keeps the
 * stored settings, which have to be deleted separately.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/device/Java.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/core/ui/StartLogoController.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;

namespace {

struct Popup : Boards {
    QuestionPopup* popup;

    Popup() : Boards({Board::playMenu}) {
        Element root = Element("Popup", *this).Full();
        Element panel = Element("Panel", root).Size(800, 600);
        panel.With<GuiRectAnim>();
        popup = Placed<QuestionPopup>(root, [&](QuestionPopup& all) {
            all.titleText = Element("Title", panel).With<UiText>();
            all.messageText = Element("Message", panel).With<UiText>();
            all.okText = AddButton(panel, "Ok", all.buttonOkContent);
            all.cancelText = AddButton(panel, "Cancel", all.buttonCancelContent);
        });
        // After these frames the popup is expected to be inactive, and it stays so until ShowPopup
        // is called.
        RunFrames(2);
    }
    std::string Cancel() const { return popup->cancelText->Text(); }

private:
    // Fills two fields of the popup at once: the button object goes out through content and its
    // text is returned. Since content is the button itself, switching it off takes the text along,
    // and the tests can get the Button from it to click.
    static UiText* AddButton(SceneObject* panel, const char* name, Ref<SceneObject>& content) {
        Element button = Element(name, panel).Size(200, 80);
        button.With<Button>();
        content = static_cast<SceneObject*>(button);
        return Element("Text", button).With<UiText>();
    }
};

StartLogoController* Logo(const Screen& screen) {
    Element root = Element("Logo", screen);
    Element canvas = Element("Canvas", root);
    return Placed<StartLogoController>(root, [&](StartLogoController& logo) {
        logo.canvasGroup = static_cast<SceneObject*>(canvas)->Add<UiGroup>();
        // The two lists hold different objects, so a test can read from their active state which
        // launch the controller took this one for.
        logo.logosAtFirstLaunch = {SceneObject::Create("First", canvas)};
        logo.logosAfterFirstLaunch = {SceneObject::Create("Later", canvas)};
    });
}

}  // namespace

TEST(QuestionPopup, AsksWithTheButtonsThatItNeeds) {
    Popup test;
    std::string chosen;
    EXPECT_FALSE(test.popup->Host()->IsActive());
    test.popup->ShowPopup(
        "Title", "Really?", "Yes", "No", [&] { chosen += "yes"; }, [&] { chosen += "no"; });
    EXPECT_TRUE(QuestionPopup::IsShowed);
    test.popup->ShowPopup("Another", "", "Ok");  // one at a time
    EXPECT_EQ(test.popup->titleText->Text(), "Title");
    // Gives the panel time to slide in before its button is clicked.
    RunFor(2.2);
    Click(test.popup->buttonCancelContent->Get<Button>());
    EXPECT_EQ(chosen, "no");
    EXPECT_FALSE(QuestionPopup::IsShowed);
    RunFor(2.2);
    EXPECT_FALSE(test.popup->Host()->IsActive());

    // A button whose caption is empty is switched off, so a popup without captions has none to
    // press.
    test.popup->ShowPopup("Offline", "", "");
    EXPECT_FALSE(test.popup->buttonOkContent->IsActive() || test.popup->buttonCancelContent->IsActive());
}

TEST(QuestionPopup, CountsDownAndClosesByItself) {
    Popup test;
    int ended = 0;
    // The count of 2 lasts more than three seconds, because 0 is shown too. The label still reads
    // 2 after 1.2 s, reads 1 at 1.3 s and 0 at 3.2 s, and the popup is closed by 3.3 s, calling
    // its action once.
    test.popup->ShowPopup("Exit", "", 2, [&] { ++ended; });
    EXPECT_EQ(test.Cancel(), "cancel (2)");
    RunFor(1.2);
    EXPECT_EQ(test.Cancel(), "cancel (2)");
    RunFor(0.1);
    EXPECT_EQ(test.Cancel(), "cancel (1)");
    RunFor(1.9);
    EXPECT_EQ(test.Cancel(), "cancel (0)");
    EXPECT_TRUE(QuestionPopup::IsShowed);
    RunFor(0.1);
    EXPECT_FALSE(QuestionPopup::IsShowed);
    EXPECT_EQ(ended, 1);

    // Its end may open the next one, which stays.
    test.popup->ShowPopup("Exit", "", 0, [&] { test.popup->ShowPopup("Next", "", "Ok"); });
    // A count of 0 is raised to 1, so the label starts there.
    EXPECT_EQ(test.Cancel(), "cancel (1)");
    // The action opens the next popup from inside this call, so the old one must have finished its
    // own state before it runs the action. In the five seconds after it, neither the old countdown
    // nor the old hide may close the new popup.
    test.popup->ClickedCancel();
    RunFor(5);
    EXPECT_TRUE(QuestionPopup::IsShowed);
    EXPECT_TRUE(test.popup->Host()->IsActive());
}

TEST(QuestionPopup, ATimedOneLeavesAnOpenOneAlone) {
    Popup test;
    int ended = 0;
    test.popup->ShowPopup("Video failed", "", "Ok", "No", nullptr, [] {});
    // Refused as a whole while another popup is open: it changes no label, starts no countdown and
    // keeps no action. That is why closing the open one leaves ended at 0.
    test.popup->ShowPopup("Exit", "", 1, [&] { ++ended; });
    RunFor(5);
    EXPECT_TRUE(QuestionPopup::IsShowed);
    EXPECT_EQ(test.Cancel(), "No");
    test.popup->HidePopup();
    EXPECT_EQ(ended, 0);
}

TEST(QuestionPopup, AsksBeforeTheExitWhereThePhoneHasNoToast) {
    Popup test;
    // Without the host activity the back key can't show a toast, so the warning before the exit
    // comes as a popup.
    Java::Remove(Java::HostActivity);
    test.manager->ShowBoard(Boards::Board::playMenu);
    PressBack();
    EXPECT_TRUE(QuestionPopup::IsShowed);
    RunFor(4);  // the question is over
    // The first question has closed itself by now, so this press only asks again. The next one
    // comes while the question stands and ends the loop.
    PressBack();
    EXPECT_TRUE(Loop::IsRunning());
    PressBack();
    EXPECT_FALSE(Loop::IsRunning());
}

TEST(StartLogo, AlwaysLetsGo) {
    const struct {
        const char* name;
        // A plain function pointer, so the lambdas in the table can't capture anything.
        void (*happens)();
        double longest;  ///< seconds
    } cases[] = {{"the SDK has failed", [] { Core::InitializationFailed.Raise(); }, 1.6},
                 {"the SDK is silent", [] {}, 17}};
    for (const auto& [name, happens, longest] : cases) {
        World::Restart();
        // Restart keeps the settings; without this the second case would count as a later launch
        // and show the other logo.
        SettingsStore::DeleteAll();
        const Screen screen;
        auto* logo = Logo(screen);
        EXPECT_TRUE(StartLogoController::IsShowed);
        EXPECT_TRUE(logo->logosAtFirstLaunch[0]->IsActive());
        EXPECT_FALSE(logo->logosAfterFirstLaunch[0]->IsActive());
        EXPECT_EQ(Audio::masterVolume, 0);
        happens();
        RunFor(longest);
        EXPECT_FALSE(StartLogoController::IsShowed) << name;
        // The flag falls first. The volume comes back and the host goes off within this extra
        // time.
        RunFor(0.6);
        EXPECT_EQ(Audio::masterVolume, 1) << name;
        EXPECT_FALSE(logo->Host()->IsActive()) << name;

        Audio::masterVolume = 0;  // behind an ad
        // A second logo in the same run must neither raise the flag nor touch the volume, or it
        // would bring back sound that something else has muted.
        Logo(screen);             // the scene was loaded again
        EXPECT_FALSE(StartLogoController::IsShowed);
        EXPECT_EQ(Audio::masterVolume, 0);
        Audio::masterVolume = 1;
    }
}

TEST(StartLogo, TakesRemoteSettingsAtTheNextLaunch) {
    ProvideRemoteValues({{"_GAME_START_LOGO_ENABLED", "true"},
                         {"_GAME_START_LOGO_DURATION", "10"},
                         {"_GAME_START_LOGO_HIDE_DURATION", "-1"}});
    // Only the effect of this launch counts: it stores the remote values, and the logo after the
    // restart takes them from there.
    Logo(Screen());
    World::Restart();
    auto* logo = Logo(Screen());
    EXPECT_TRUE(StartLogoController::IsShowed);
    EXPECT_TRUE(logo->logosAfterFirstLaunch[0]->IsActive());
    // Values beyond the limits don't come through as sent: 10 ends as 5, and -1 as 0.
    EXPECT_EQ(logo->displayDuration, 5);
    EXPECT_EQ(logo->hideAnimDuration, 0);
    Core::InitializationFailed.Raise();
    // Just over the 5 s of display. As the hide takes 0 s, the volume must be back without further
    // waiting.
    RunFor(5.1);
    EXPECT_EQ(Audio::masterVolume, 1);
}
