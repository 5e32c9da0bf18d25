#include <gmock/gmock.h>

#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/roster/UnlockCarNotification.h"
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

TEST(UnlockNotification, SaysOnThePlayMenuWhatWaitingHasUnlocked) {
    Open("");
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
    RunFor(5);
    EXPECT_TRUE(IsShown());
    Notification().ButtonUse();
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarB);
    EXPECT_FALSE(IsShown());
}
