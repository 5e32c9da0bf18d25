/*
 * Plays the fortune wheel from start to payout: the sums on the slots, the growing wait for a free
 * spin, where it stops, which slots may be drawn, and that a prize is paid once. Place builds the
 * popup with ten slots and ten prize pictures, a button or a watched video starts a spin, and Stop
 * runs frames until the popup reports the end. ButtonClaimReward pays the prize, or else closing,
 * pausing or the next start does. A SmallEconomy has to be open first, as it holds the wallet and
 * upgrades that the popup works with.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/economy/offers/FortuneUnlockTimer.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// A wheel of ten slots on the play menu of a small economy.
class FortuneWheel : public testing::Test {
protected:
    // A fixed time makes the countdowns come out as exact seconds.
    FortuneWheel() { Clock::SetUtc(DateTime::Unix(1.7e9)); }

    // The change runs last, when the slots already exist, so a test can replace settings or add
    // parts to the slots.
    FortuneWheelPopup* Place(const std::function<void(FortuneWheelPopup&)>& change = {}) {
        return wheel = Placed<FortuneWheelPopup>(SceneObject::Create("Popup"), [&](FortuneWheelPopup& popup) {
                   popup.rotateObject = SceneObject::Create("Wheel");
                   popup.claimObjectsParent = SceneObject::Create("Won");
                   for (int i = 0; i < 10; ++i) {
                       SceneObject::Create("Text", SceneObject::Create("Slot", popup.rotateObject))->Add<UiText>();
                       SceneObject::Create("Picture", popup.claimObjectsParent);
                   }
                   if (change) change(popup);
               });
    }
    std::string Text(int slot) const { return wheel->rotateObject->Child(slot)->Child(0)->Get<UiText>()->Text(); }
    /// The slot whose picture shows as won.
    int Won() const {
        for (int i = 0; i < 10; ++i)
            if (wheel->claimObjectsParent->Child(i)->IsActiveSelf()) return i;
        return -1;
    }
    /// Runs until the wheel has stopped.
    int Stop(double frame = 0.1) const {
        bool hasStopped = false;
        const auto token = wheel->OnRotateEvents.OnStopRotate.Event<>::Subscribe([&] { hasStopped = true; });
        // The limit of 20 seconds ends the loop if the wheel doesn't stop, so the test fails
        // instead of hanging.
        for (double time = 0; !hasStopped && time < 20; time += frame) RunFrames(1, frame);
        // The handler refers to a local variable, so it must be gone before this method returns.
        wheel->OnRotateEvents.OnStopRotate.Event<>::Unsubscribe(token);
        EXPECT_TRUE(hasStopped);
        return Won();
    }
    /// All slots on which it stops in a number of spins.
    std::set<int> Outcomes(int spinsBefore) const {
        std::set<int> outcomes;
        // If three slots are equally likely, the chance that 25 spins miss one of them is about 1
        // in 8,000.
        for (int i = 0; i < 25; ++i) {
            // The number of earlier spins decides which slots may be drawn, so it is set back
            // before each spin.
            wheel->SetSpinCounter(spinsBefore);
            wheel->VideoSucces();
            outcomes.insert(Stop());
        }
        return outcomes;
    }

    FortuneWheelPopup* wheel = nullptr;
};

}  // namespace

TEST_F(FortuneWheel, OffersWhatUpgradesCost) {
    SmallEconomy().Open();
    SmallEconomy::Upgrades().SetEngineUpgradeIndex(50);
    Place()->Show();
    EXPECT_EQ(SmallEconomy::Upgrades().GetCurrentMaxUpgradePrice(), 6000);
    // Slots 0, 2 and 6 pay one, two and three times the highest upgrade price: 6,000, 12,000 and
    // 18,000.
    EXPECT_EQ(Text(0), "+6,000");
    EXPECT_EQ(Text(2), "+12,000");
    EXPECT_EQ(Text(3), "+30");
    EXPECT_EQ(Text(6), "+18,000");
    SmallEconomy::Upgrades().SetEngineUpgradeIndex(0);
    wheel->Show();
    // Three times the price at the first upgrade doesn't get beyond 500, so the lower limit shows.
    EXPECT_EQ(Text(6), "+500") << "at least";
    // Rounding goes down, to hundreds for 4567 and to thousands for 13701.
    EXPECT_EQ(FortuneWheelPopup::RoundRewardValue(4567), 4500);
    EXPECT_EQ(FortuneWheelPopup::RoundRewardValue(13701), 13000);
}

TEST_F(FortuneWheel, TheFreeSpinComesBackLaterEachTime) {
    SmallEconomy().Open();
    Place()->Show();
    // Half a minute, 3 minutes, 6 hours, 12 hours and a day; after that the wait stays at a day.
    for (int seconds : {30, 180, 21600, 43200, 86400, 86400}) {
        EXPECT_EQ(wheel->TimeToUnlock(), seconds);
        EXPECT_FALSE(wheel->CanShowPopup());
        // Moving the start back has the effect of waiting without running any frames.
        wheel->SetPopupTimeStart(wheel->PopupTimeStart() - seconds);
        EXPECT_TRUE(wheel->CanShowPopup());
        wheel->ButtonGo();
        Stop();
        wheel->ButtonClaimReward();
    }
}

TEST_F(FortuneWheel, StopsAtTheSlotThatWasDrawn) {
    SmallEconomy().Open();
    // Also where a frame is longer than the last stretch.
    for (double frame : {0.01, 1 / 60.0, 0.05, 0.1}) {
        Place();
        for (int i = 0; i < 5; ++i) {
            wheel->VideoSucces();
            const int slot = Stop(frame);
            // Ten slots lie 36 degrees apart, so slot 3 belongs at 108. The difference may be 0 to
            // 4 degrees, to one side alone, which is well within a slot.
            EXPECT_NEAR(AngleDifference(wheel->rotateObject->LocalAngles().z, float(slot) * 36), 2, 2) << frame;
        }
        Destroy(wheel->Host());
        // The frame lets the destroyed popup go before the next one is placed.
        RunFrames(1);
    }
}

TEST_F(FortuneWheel, LeavesOutSlotsForNewcomers) {
    using testing::ElementsAre;
    SmallEconomy().Open();
    Place([](FortuneWheelPopup& popup) { popup.indexToRandom = {0, 1, 4}; });
    // The very first spin gives slot 0 although the list holds three.
    EXPECT_THAT(Outcomes(0), ElementsAre(0));
    EXPECT_THAT(Outcomes(1), ElementsAre(0, 1));
    TQPluginsBinding::RewardVideoShowCounter = 2;
    // Slot 4 joins with two reward videos shown, and drops out again below when the player holds
    // six tickets.
    EXPECT_THAT(Outcomes(1), ElementsAre(0, 1, 4));
    SmallEconomy::Wallet().AddTickets(6, true, false);
    EXPECT_THAT(Outcomes(1), ElementsAre(0, 1));
    wheel->indexToRandom = {4};
    // The one slot in the list is ruled out by the tickets, so the draw falls back to slot 0.
    wheel->VideoSucces();
    EXPECT_EQ(Stop(), 0) << "nothing is left to draw from";
}

TEST_F(FortuneWheel, PaysOnce) {
    SmallEconomy().Open();
    CoinsManager& wallet = SmallEconomy::Wallet();
    Place([](FortuneWheelPopup& popup) { popup.indexToRandom = {0}; })->Show();
    // There is no prize yet, so this must pay nothing; the zero balance after the paid spin proves
    // it.
    wheel->ButtonClaimReward();
    wheel->ButtonGoByCoins();
    EXPECT_EQ(wheel->SpinCounter(), 0) << "too dear";
    wallet.AddCoins(300, true, false);
    wheel->ButtonGoByCoins();
    // The 300 coins leave the wallet when the spin starts, and a claim while the wheel turns adds
    // nothing.
    EXPECT_EQ(wallet.CoinsValue(), 0u);
    wheel->ButtonClaimReward();
    Stop();
    EXPECT_EQ(wallet.CoinsValue(), 0u);
    wheel->ButtonClaimReward();
    wheel->ButtonClaimReward();
    EXPECT_EQ(wallet.CoinsValue(), 500u);
    // The value -1 stands for no prize waiting; two claims have paid the 500 once.
    EXPECT_EQ(wheel->RewardValue(), -1);
    EXPECT_EQ(wheel->TimeToUnlock(), 180) << "a paid spin puts the free one off, too";

    // Slot 5 pays with an engine upgrade, and this spin costs 10 gems.
    wheel->indexToRandom = {5};
    wallet.AddGems(10, true, false);
    wheel->ButtonGoByGems();
    Stop();
    wheel->ButtonClaimReward();
    EXPECT_EQ(wallet.GemsValue(), 0u);
    EXPECT_EQ(SmallEconomy::Upgrades().engineUpgradeIndex(), 1);
}

TEST_F(FortuneWheel, PaysWhatNobodyClaimed) {
    SmallEconomy().Open();
    CoinsManager& wallet = SmallEconomy::Wallet();
    Place([](FortuneWheelPopup& popup) { popup.indexToRandom = {0}; })->Show();
    wheel->VideoSucces();
    RunFrames(3);
    // Closing is refused during a spin; once the wheel stands, the same call pays the open prize.
    wheel->ButtonClose();
    EXPECT_TRUE(FortuneWheelPopup::IsShowed) << "it turns";
    Stop();
    wheel->ButtonClose();
    EXPECT_EQ(wallet.CoinsValue(), 500u);

    wheel->VideoSucces();
    RunFrames(3);
    // Hide goes through even in mid-spin and pays on the spot. Ten more seconds show that the spin
    // left behind neither pays again nor brings the popup back.
    wheel->Hide();
    EXPECT_EQ(wallet.CoinsValue(), 1000u);
    RunFor(10);
    EXPECT_FALSE(FortuneWheelPopup::IsShowed);
    EXPECT_EQ(wallet.CoinsValue(), 1000u);

    wheel->VideoSucces();
    RunFrames(3);
    // A pause pays early, and the later stop and claim must not pay a second time.
    wheel->OnPause(true);
    EXPECT_EQ(wallet.CoinsValue(), 1500u) << "the phone may close the game now";
    Stop();
    wheel->ButtonClaimReward();
    EXPECT_EQ(wallet.CoinsValue(), 1500u);
}

TEST_F(FortuneWheel, APrizeOutlivesTheApp) {
    const struct { int slot, coins, gems, engine; } cases[] = {{0, 500, 0, 0}, {1, 0, 5, 0}, {5, 0, 0, 1}};
    for (const auto& prize : cases) {
        World::StartAfresh();
        Clock::SetUtc(DateTime::Unix(1.7e9));
        SmallEconomy().Open();
        Place([&](FortuneWheelPopup& popup) { popup.indexToRandom = {prize.slot}; })->Show();
        // A first spin would be limited to slot 0, so the test pretends an earlier one to reach
        // slots 1 and 5.
        wheel->SetSpinCounter(1);
        wheel->VideoSucces();
        RunFor(1);
        // The prize is still unclaimed, so it has to come from what was stored before this point.
        SettingsStore::Kill();
        // The first start pays the prize and the second must leave the sums as they are.
        for (int start = 0; start < 2; ++start) {
            World::Restart();
            Clock::SetUtc(DateTime::Unix(1.7e9));
            SmallEconomy().Open();
            Place();
            RunFrames(2);
            EXPECT_EQ(int(SmallEconomy::Wallet().CoinsValue()), prize.coins);
            EXPECT_EQ(int(SmallEconomy::Wallet().GemsValue()), prize.gems);
            EXPECT_EQ(SmallEconomy::Upgrades().engineUpgradeIndex(), prize.engine);
            EXPECT_FALSE(wheel->PopupWasUnlockedWhenOffline()) << "the spin was used";
        }
    }
}

TEST_F(FortuneWheel, TellsOthersWhileItIsOpen) {
    SmallEconomy().Open();
    std::string told;
    FortuneWheelPopup::ShowEvent.Subscribe([&] { told += "show "; });
    FortuneWheelPopup::HideEvent.Subscribe([&] { told += "hide "; });
    // This asks for the wheel, which waits until neither of the other popups is open and then sets
    // the type back to None.
    GameManager::SetPopupType(GameManager::PopupTypeEnum::FortuneWheel);
    MysteryBoxPanel::IsShowed = true;
    Place();
    RunFrames(5);
    EXPECT_FALSE(FortuneWheelPopup::IsShowed) << "another popup is open";
    MysteryBoxPanel::IsShowed = false;
    ResultScreenLoopNotif::IsShowed = true;
    RunFrames(5);
    EXPECT_FALSE(FortuneWheelPopup::IsShowed) << "and one more";
    ResultScreenLoopNotif::IsShowed = false;
    RunFrames(1);
    EXPECT_TRUE(FortuneWheelPopup::IsShowed);
    EXPECT_EQ(GameManager::PopupType(), GameManager::PopupTypeEnum::None);
    wheel->ButtonClose();
    EXPECT_FALSE(FortuneWheelPopup::IsShowed);
    EXPECT_EQ(told, "show hide ");
    wheel->VideoFail();
    EXPECT_TRUE(FortuneWheelPopup::IsShowed);
}

TEST_F(FortuneWheel, TheMenuCountsDown) {
    SmallEconomy().Open();
    Place();
    auto* badge = Placed<FortuneUnlockTimer>(SceneObject::Create("Badge"), [](FortuneUnlockTimer& timer) {
        timer.contentParent = SceneObject::Create("Content");
        timer.timerDoneContent = SceneObject::Create("Done");
        timer.timerTxts = {SceneObject::Create("Text")->Add<UiText>()};
        timer.timerImages = {SceneObject::Create("Ring")->Add<UiImage>()};
    });
    EXPECT_FALSE(badge->IsActive());
    RunFor(15.5);
    EXPECT_TRUE(badge->IsActive());
    // After 15.5 of the 30 seconds 14.5 are left, but text and ring go by whole seconds: 15 left,
    // and 15 of 30 makes half a ring.
    EXPECT_EQ(badge->timerTxts.front()->Text(), "00:15");
    EXPECT_FLOAT_EQ(badge->timerImages.front()->fill, 0.5f);
    EXPECT_FALSE(badge->timerDoneContent->IsActive());
    RunFor(16);
    EXPECT_TRUE(badge->timerDoneContent->IsActive());

    wheel->ButtonGo();
    Stop();
    wheel->ButtonClaimReward();
    // The second wait lasts 180 seconds, so 90 are half of it.
    RunFor(90);
    EXPECT_NEAR(badge->timerImages.front()->fill, 0.5f, 0.01f) << "of the longer time";

    // Unlike the first badge, which starts hidden, one that is placed later shows at once.
    auto* late = Placed<FortuneUnlockTimer>(SceneObject::Create("Late badge"), [](FortuneUnlockTimer&) {});
    EXPECT_TRUE(late->IsActive()) << "its menu has only now come";
}

TEST_F(FortuneWheel, IsMissingInTheFirstRunsOfOneEdition) {
    SmallEconomy economy;
    economy.scene.edition = Edition00;
    economy.Open();
    // In this edition two attempts are too few and the third brings the wheel; each count is tried
    // with a popup of its own.
    GameManager::Instance()->SetAttemptsCounter(2);
    EXPECT_FALSE(Place()->Host()->IsActive());
    Destroy(wheel->Host());
    RunFrames(1);
    GameManager::Instance()->SetAttemptsCounter(3);
    EXPECT_TRUE(Place()->Host()->IsActive());
}

TEST_F(FortuneWheel, GivesSkinsInTheRunnerRace) {
    using Rarity = CorvalloManager::Rarity;
    SmallEconomy economy;
    economy.scene.edition = Edition42;
    economy.Open();
    Placed<CorvalloManager>(SceneObject::Create("Race"), [](CorvalloManager& race) {
        race.SetEnabled(false);  // nobody runs
        race.skinRarity.assign(SmallEconomy::CarCount, Rarity::Common);
        // The slots are all Epic below and CarC is the one Epic car, so whichever slot is drawn
        // the skin must be CarC.
        race.skinRarity[SmallEconomy::CarC] = Rarity::Epic;
        race.rarityColors.assign(5, Color::Red);
        race.corvalloRaritySettings = SceneObject::Create("Rarities")->Add<CorvalloRaritySettings>();
    });
    const auto addSkins = [](FortuneWheelPopup& popup) {
        for (SceneObject* slot : popup.rotateObject->Children()) {
            slot->Add<UiImage>();
            slot->Child(0)->Add<UiImage>();
            SceneObject::Create("Name", slot)->Add<Quorvane::UI::Label>();
            SceneObject::Create("Lock", slot);
        }
        popup.rotateObject2 = SceneObject::Create("Names");
        popup.skinRarityOnWheel.assign(10, Rarity::Epic);
    };
    Place(addSkins);
    // The names sit on a second object, each turned to its slot: child 3 by minus 108 degrees.
    EXPECT_NEAR(AngleDifference(wheel->rotateObject2->Child(3)->LocalAngles().z, -3 * 36), 0, 0.1f);
    BoardManager::Instance()->ShowBoard(BoardManager::Board::spinTheWheel);
    EXPECT_TRUE(FortuneWheelPopup::IsShowed);

    wheel->VideoSucces();
    Stop();
    // The prize arrives within 3.4 seconds of the stop, without a claim.
    RunFor(3.4);
    EXPECT_TRUE(SmallEconomy::Roster().IsCarUnlocked(SmallEconomy::CarC));
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 0u);
    wheel->VideoSucces();
    Stop();
    RunFor(3.4);
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 250u) << "for a skin that the player has";

    wheel->VideoSucces();
    RunFrames(3);
    // Leaving the board in mid-spin pays the 250 at once, and the rest of the spin must not reopen
    // the popup.
    BoardManager::Instance()->ShowBoard(BoardManager::Board::playMenu);
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 500u) << "the board is gone";
    RunFor(10);
    EXPECT_FALSE(FortuneWheelPopup::IsShowed);

    Place([&](FortuneWheelPopup& popup) {
        addSkins(popup);
        popup.skinRarityOnWheel = {Rarity::Legendary};  // nobody is, and nine are missing
    });
    wheel->VideoSucces();
    // No slot has a car to give, so the wheel falls back to slot 0.
    EXPECT_EQ(Stop(), 0);
}
