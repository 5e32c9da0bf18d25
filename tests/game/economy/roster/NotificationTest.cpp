/*
 * Checks the signs that tell the player about new vehicles and a locked hit: the unlock note, the
 * badge with a count and the crate. The roster unlocks a vehicle, the note waits for a quiet
 * moment on the play menu to announce it, and the badge is refreshed as boards change. The scenes
 * are built from JSON in which "#Name" refers to another object. The waits are tuned to the timing
 * of the note, so a change to its delays has to be followed here.
 */
#include <gmock/gmock.h>

#include "engine/ui/UiText.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/economy/roster/NewCarNotifBadge.h"
#include "game/economy/roster/UnlockCarNotification.h"
#include "game/economy/roster/UnlockHitCrate.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

NewCarCounterManager& Roster() {
    return SmallEconomy::Roster();
}
UnlockCarNotification& Notification() {
    return *UnlockCarNotification::Instance();
}
bool IsShown() {
    return Notification().notificationAnim->show;
}

/// With a picture for every vehicle, without which nothing is announced.
void Open(const std::string& buttons) {
    // The buttons text is spliced into the note's component and therefore starts with a comma
    // unless it is empty. Whether it is given decides between the two ways the note behaves.
    SmallEconomy economy;
    economy.roster = R"("newCarBadge": "#Badge")";
    economy.objects = R"({"name": "Badge"}, {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "Note", "rect": {"size": [300, 100]}, "components": [{"type": "GuiRectAnim"}, {"type": "UiImage"},
            {"type": "UnlockCarNotification", "notificationAnim": "#Note", "notificationImage": "#Note")" +
                      buttons + R"(}], "children": [{"name": "Collect"}, {"name": "Use"}]}]})";
    economy.Open();
    for (auto& entry : Roster().CarParameters()) entry.sprite = Make<Sprite>();
}

}  // namespace

// A note without buttons selects the new vehicle at once and only reports it. Counted from the end
// of the tutorial, it is up at 0.7 s, the badge is lit by 1.7 s and the note is gone by 4.2 s. The
// badge stays until the vehicle board is opened.
TEST(UnlockNotification, SaysOnThePlayMenuWhatWaitingHasUnlocked) {
    Open("");
    // A running tutorial holds the note back without dropping it, so it still appears once the
    // flag is cleared.
    GameTutorial::IsAnyTutorialEnabled = true;
    Roster().UnlockFirstWaitingCar(false);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarB);
    RunFor(1);
    EXPECT_FALSE(IsShown());
    GameTutorial::IsAnyTutorialEnabled = false;
    RunFor(0.7);
    EXPECT_TRUE(IsShown());
    EXPECT_FALSE(Roster().newCarBadge->IsActive());
    RunFor(1);
    EXPECT_TRUE(Roster().newCarBadge->IsActive());
    RunFor(2.5);
    EXPECT_FALSE(IsShown());
    BoardManager::Instance()->ShowBoard(BoardManager::Board::carSelect);
    EXPECT_FALSE(Roster().newCarBadge->IsActive());
}

TEST(UnlockNotification, LetsThePlayerChooseWhereItHasButtons) {
    Open(R"(, "collectButtonContent": "#Collect", "useButtonContent": "#Use")");
    Roster().UnlockFirstWaitingCar(false);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarA);
    // With buttons the note doesn't close by itself: it is still there after 5 s, when the plain
    // one would be gone. The old vehicle stays selected until the player presses use.
    RunFor(5);
    EXPECT_TRUE(IsShown());
    Notification().ButtonUse();
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarB);
    EXPECT_FALSE(IsShown());

    // After 5 s the note is on the screen, after 0.1 s it is still pending. Choosing a vehicle by
    // hand has to close the first and cancel the second, or the note would offer a choice already
    // made.
    for (const double wait : {5.0, 0.1}) {  // announced, or about to be
        Roster().UnlockFirstWaitingCar(false);
        RunFor(wait);
        Roster().ChangeCar(Roster().SelectedCarID() + 1, true);
        RunFor(5);
        EXPECT_FALSE(IsShown()) << "chosen in the garage";
    }
}

TEST(NewCarNotifBadge, CountsWhatThePlayerCouldHaveNow) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "Dot", "rect": {}, "components": [{"type": "UiText"}]}]}, {"name": "Badge", "components": [
        {"type": "NewCarNotifBadge", "notificationContent": "#Dot", "notificationCountText": "#Dot"}]})";
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}, {"_GAME_SOCIAL_BUTTON_TWITTER", "false"}});
    OpenSceneWithBridge(2, economy.Scene());
    SceneObject* dot = FindFirst<NewCarNotifBadge>()->notificationContent;
    // The expected number is taken from the roster, so the badge is checked against its source and
    // not against a fixed count.
    const int count = Roster().GetNewVehiclesCount();
    EXPECT_GE(count, 2) << "the two for gems";
    EXPECT_TRUE(dot->IsActive());
    EXPECT_EQ(dot->Get<UiText>()->Text(), std::to_string(count));

    // Unlocking everything doesn't clear the dot by itself, nor does opening the vehicle board.
    // The count is taken afresh on the return to the play menu, and at zero the dot goes away.
    for (int i = 0; i < SmallEconomy::CarCount; ++i) Roster().UnlockCarManually(i, false);
    BoardManager::Instance()->ShowBoard(BoardManager::Board::carSelect);
    EXPECT_TRUE(dot->IsActive());
    BoardManager::Instance()->ShowBoard(BoardManager::Board::playMenu);
    EXPECT_FALSE(dot->IsActive());
}

// Collecting unlocks the hit and removes the glow at once, but the crate itself stays in place
// until gameplay starts. Code that asks whether the hit is locked must therefore not go by the
// crate being visible.
TEST(UnlockHitCrate, IsThereWhileItsHitIsLocked) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Row", "components": [{"type": "PreGameplayBoard"}]},
        {"name": "Glow"}, {"name": "Crate", "components": [{"type": "UnlockHitCrate", "glowParticles": "#Glow"}]})";
    economy.Open();
    auto* crate = FindFirst<UnlockHitCrate>();
    ASSERT_TRUE(crate);
    crate->Collect();
    EXPECT_FALSE(FindObject("Glow"));
    EXPECT_TRUE(PreGameplayBoard::Instance()->IsButtonUnlocked(1));
    EXPECT_TRUE(crate->Host()->IsActive());
    GameManager::Instance()->StartGameplay();
    // The crate isn't gone within the call that starts the run, so a few frames are given to it.
    RunFrames(2);
    EXPECT_FALSE(crate->Host()->IsActive());
}
