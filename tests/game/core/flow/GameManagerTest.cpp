/*
 * Checks the game manager's services around a run: time texts, delayed calls, the popup queue,
 * frame rate, daily run count, time scale, the offline notice and ad breaks. Most tests open the
 * main scene, change the clock, the network or a static flag, and let time pass before they look.
 * Conditions that matter from the start, such as memory or a missing network, are set before the
 * scene opens.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/QuestionPopup.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;
using Popup = GameManager::PopupTypeEnum;

namespace {

GameManager& Manager() {
    return *GameManager::Instance();
}

// A component to aim handlers at; its count shows how often a delayed call arrived.
struct Counter : Component {
    int count = 0;
    void Count() { ++count; }
};

/// A question popup without pictures.
const char* const PopupObject = R"({"name": "Popup", "components": [{"type": "QuestionPopup", "titleText": "#Title",
    "messageText": "#Title", "okText": "#Title", "cancelText": "#Title", "buttonOkContent": "#Title",
    "buttonCancelContent": "#Title"}],
    "children": [{"name": "Title", "components": [{"type": "UiText"}]}]})";

}  // namespace

TEST(GameManager, WritesTimes) {
    EXPECT_EQ(GameManager::GetTimeString(59), "00:59");
    EXPECT_EQ(GameManager::GetTimeString(307), "05:07");
    // Hours appear once there is a full one, and negative times are written as zero.
    EXPECT_EQ(GameManager::GetTimeString(3600), "01:00:00");
    EXPECT_EQ(GameManager::GetTimeString(-5), "00:00");
    EXPECT_EQ(GameManager::GetTimeStringWithCentyseconds(50.5f), "00:50:50");
    // 3661.25 s is 1 hour, 1 minute, 1 second and 25 hundredths.
    EXPECT_EQ(GameManager::GetTimeStringWithCentyseconds(3661.25f), "01:01:01:25");
}

TEST(GameManager, CallsLaterInRealTimeUnlessCancelled) {
    MainScene().Open();
    auto* counter = SceneObject::Create("Counter")->Add<Counter>();
    const Handler<> count(counter, &Counter::Count);
    // A delay of 0 calls at once, without waiting for a frame.
    Manager().InvokeAfter(count, 0);
    EXPECT_EQ(counter->count, 1);

    // The game's time stands still from here on, so the calls below can arrive in real time alone.
    Clock::SetTimeScale(0);
    Manager().InvokeAfter(count, 0.5f);
    RunFor(0.6);
    EXPECT_EQ(counter->count, 2);

    Manager().InvokeAfter(count, 0.5f);
    Manager().CancelInvokeAfter(count);
    RunFor(0.6);
    EXPECT_EQ(counter->count, 2);

    Manager().InvokeAfter(count, 0.2f);
    // Two calls of the same handler wait side by side. The first arrives at 0.2 s; the cancel at
    // 0.4 s has to find the one due at 1 s.
    Manager().InvokeAfter(count, 1);
    RunFor(0.4);
    EXPECT_EQ(counter->count, 3);
    Manager().CancelInvokeAfter(count);  // the second one, although the first has ended
    RunFor(1);
    EXPECT_EQ(counter->count, 3);
}

TEST(GameManager, QueuesPopupsForTheEndOfALevel) {
    // The second RateMe repeats the entry just before it and is dropped. The last one follows
    // BonusLevel and is kept, so a type may wait twice.
    for (Popup type : {Popup::RateMe, Popup::RateMe, Popup::BonusLevel, Popup::RateMe}) GameManager::SetPopupType(type);
    std::vector<Popup> shown;
    while (GameManager::PopupType() != Popup::None) {
        shown.push_back(GameManager::PopupType());
        // Takes the shown popup off the queue; without this call the loop would see the same type
        // for ever.
        GameManager::PopupTypeShowed(shown.back());
    }
    EXPECT_THAT(shown, testing::ElementsAre(Popup::RateMe, Popup::BonusLevel, Popup::RateMe));
}

TEST(GameManager, AimsAtAFrameRateThatThePhoneCanKeep) {
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        int memoryMb, frameRate;
    } cases[] = {{Edition14, 6000, 45},
                 {Edition14, 4000, 30},
                 {Edition00, 8000, 60},
                 {Edition00, 6000, 30},
                 {Edition11, 2000, 60}};
    for (const auto& phone : cases) {
        World::StartAfresh();
        // Memory is set after the world is fresh and before the scene opens, since the frame rate
        // is read right after opening.
        Device::facts.memoryMb = phone.memoryMb;
        MainScene{.edition = phone.edition}.Open();
        EXPECT_EQ(Clock::FrameRate(), phone.frameRate) << NameOf(phone.edition) << phone.memoryMb;
    }
}

TEST(GameManager, CountsTheRunsOfADay) {
    // The start is noon UTC on the last day of May, so the run 23 hours later falls on 1 June in
    // UTC and still raises the count to 2. The change of date alone doesn't begin a new count; the
    // run at 48 hours does.
    const DateTime start = DateTime::Of(2024, 5, 31, 12);
    Clock::SetUtc(start);
    MainScene().Open();
    const auto playAt = [&](double hours) {
        Clock::SetUtc(start + TimeSpan::Seconds(hours * 3600));
        GameManager::skipWasUsed = false;
        Manager().StartGameplay();
        Manager().EndGameplay();
        return SettingsStore::GetInt("RunCount");
    };
    EXPECT_EQ(playAt(0), 1);
    EXPECT_EQ(playAt(23), 2);
    EXPECT_EQ(playAt(48), 1);

    // A run that was skipped leaves the stored count as it was.
    GameManager::skipWasUsed = true;
    Manager().StartGameplay();
    Manager().EndGameplay();
    EXPECT_EQ(SettingsStore::GetInt("RunCount"), 1);
}

TEST(GameManager, ARevivedRunIsNoNewAttemptAndOffersWaitForItsEnd) {
    MainScene().Open();
    GameManager::SetPopupType(Popup::FortuneWheel);
    ReviveController::ItsRevive = true;
    // The wheel stays in the queue; it is merely not reported while a revive is under way, and it
    // shows up again once the flag falls.
    EXPECT_EQ(GameManager::PopupType(), Popup::None);
    Manager().StartGameplay();
    EXPECT_EQ(Manager().AttemptsCounter(), 0);
    EXPECT_EQ(Manager().ReviveCounter(), 1);
    ReviveController::ItsRevive = false;
    EXPECT_EQ(GameManager::PopupType(), Popup::FortuneWheel);
}

TEST(GameManager, BringsTheTimeScaleBackAfterTheJump) {
    MainScene{.edition = Edition05}.Open();
    Manager().StartGameplay();
    Clock::SetTimeScale(2);
    Manager().SetTimescaleAfterJump();
    RunFor(1);
    // Fits a straight way from 2 down to 1 in 1.5 s: after 1 s, two thirds are done and 2 - 0.67 =
    // 1.33 is left. At 1.6 s the scale must be exactly 1.
    EXPECT_NEAR(Clock::TimeScale(), 1.33f, 0.03f);
    RunFor(0.6);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(GameManager, TheOfflineNoticeGoesWithTheConnectionAndLeavesOtherPopupsAlone) {
    Device::facts.network = Network::None;
    MainScene{.game = R"("ENABLE_OFFLINE_CHECKER": true)", .objects = PopupObject}.Open();
    RunFor(1);
    EXPECT_TRUE(QuestionPopup::IsShowed);
    Device::facts.network = Network::Local;
    RunFor(1);
    EXPECT_FALSE(QuestionPopup::IsShowed);

    // This popup isn't the offline notice. Losing and regaining the network must not close it,
    // although both use the same popup object.
    QuestionPopup::Instance()->ShowPopup("Exit game", "Press again to exit", "Ok");
    Device::facts.network = Network::None;
    RunFor(1);
    Device::facts.network = Network::Local;
    RunFor(1);
    EXPECT_TRUE(QuestionPopup::IsShowed);
}

TEST(GameManager, WithoutAHudATapStartsTheRun) {
    MainScene{.objects = R"({"name": "Input", "components": [{"type": "UiInput"}]})"}.Open();
    BoardManager* boards = BoardManager::Instance();
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, false);
    RunFrames(2);
    // With the HUD off no board offers a start, so a press on the screen has to begin the run. The
    // gameplay board stays hidden until the HUD comes back, then appears without a new run.
    Input::Feed(InputEvent::Press(0, {540, 900}));
    RunFrames(2);
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_FALSE(boards->GetBoard(BoardManager::Board::gamePlay)->IsShowed());
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, true);
    EXPECT_TRUE(boards->GetBoard(BoardManager::Board::gamePlay)->IsShowed());
}

TEST(GameManager, AnAdBreakHoldsTheGameAndRunsItsEndActionOnce) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge();
    // Makes the next interstitial due at once, so the outcome doesn't depend on the usual
    // conditions for showing one.
    TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
    int ended = 0;
    EXPECT_TRUE(Manager().TryShowAdBreakWithInterstitial(true, [&] { ++ended; }));
    EXPECT_TRUE(Manager().TryShowAdBreakWithInterstitial(true, {})) << "one break at a time";
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::adBreak);
    // Sets the scale to 1 while the break is open. At 1.7 s it must be 0 with the end action still
    // waiting; by 2.9 s the action has run once and the scale is back at 1.
    Clock::SetTimeScale(1);
    RunFor(1.7);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_EQ(ended, 0);
    RunFor(1.2);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::playMenu);

    TQPluginsBinding::isInReview = true;  // no interstitial may show
    // False means that no break was shown, yet the end action still runs, and before the call
    // returns. A caller must therefore not run it again.
    EXPECT_FALSE(Manager().TryShowAdBreakWithInterstitial(true, [&] { ++ended; }));
    EXPECT_EQ(ended, 2);
}
