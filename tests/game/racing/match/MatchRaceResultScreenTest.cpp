/*
 * Checks what the player is shown and paid after a match race. The fixture builds a race, a wallet
 * and a result page, and its End call sets the outcome, books the coins and opens the result
 * board, in that order. The tests then run simulated time and read the page's widgets, the wallet
 * and the race controller. The last two tests drive the coin counter and the praise label by
 * raising the controller's static events themselves, so no race has to be run for them.
 */
#include <gtest/gtest.h>

#include "engine/render/Text3D.h"
#include "engine/ui/UiText.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CoinsPerfect.h"
#include "game/racing/match/MatchRaceResultScreen.h"
#include "game/racing/match/PerfectLabel.h"
#include "tests/game/racing/match/RaceOnChunks.h"

using namespace engine;
using Board = BoardManager::Board;
using enum CarTypeEnum;

/// The result page over a race whose outcome the test sets: `scene.End(true, 3);`
struct EndedRace {
    // Members are initialised in this order, so the boards, the wallet and the race exist when the
    // constructor body builds the page and its elements.
    Boards boards{Board::gamePlay, Board::resultPage, Board::waitForPM};
    CoinsManager* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    RaceOnChunks race;
    MatchRaceResultScreen* page;

    explicit EndedRace(int level) : race(level) {
        PlayEdition(Edition10);
        page = Placed<MatchRaceResultScreen>(SceneObject::Create("Page"), [&](MatchRaceResultScreen& it) {
            it.multiplierIndicator = SceneObject::Create("Needle")->Add<MultiplierIndicator>();
            it.unlockImageButton = Element("Next", boards).With<UiImage>();
            for (auto* panel : {&it.unlockImageAnim, &it.videoButtonAnim, &it.getButtonAnim, &it.continueButtonAnim,
                                &it.coinsVideoButtonAnim, &it.coinsVideoAdRewardAnim})
                *panel = Element("Panel", boards).With<GuiRectAnim>();
            for (auto* text : {&it.unlockImageText, &it.rewardMultiplierTxt, &it.coinsVideoRewardTxt,
                               &it.coinsVideoMultiplierTxt, &it.coinsEarnedVideoRewardTxt})
                *text = Element("Text", boards).With<UiText>();
            it.getButtonTxts = {Element("Get", boards).With<UiText>()};
            for (int i = 0; i < 3; ++i) it.rewardMultiplierObjects.push_back(SceneObject::Create("Streak"));
        });
        RunFrames(2);
        boards.manager->ShowBoard(Board::gamePlay);
    }

    // Outcome and coins are set before the board opens: some tests read the page's texts right
    // after this call, without a frame between, so everything must be in place by then.
    void End(bool victory, int perfects, int coins = 500) const {
        race.control->ItsVictory = victory;
        race.control->CurrentPerfects = perfects;
        page->AddEarnedCoins(coins);
        boards.manager->ShowBoard(Board::resultPage);
    }
    bool IsUnlocked(CarTypeEnum type) const { return race.control->IsCarUnlocked(type); }
};

TEST(MatchRaceResultScreen, FirstVictoryUnlocksAVehicle) {
    const EndedRace scene(0);
    scene.End(true, 1);
    EXPECT_EQ(scene.page->unlockImageButton->sprite, scene.race.control->GetSprite(MoonRover));
    // The vehicle is owned as soon as the page opens, although the bar has yet to run from 0% to
    // 100%.
    EXPECT_TRUE(scene.IsUnlocked(MoonRover));
    EXPECT_EQ(scene.page->unlockImageText->Text(), "0%") << "it fills later";
    RunFrames(2);
    EXPECT_EQ(scene.race.control->CurrentLevel(), 1) << "as the vehicle: the player may leave now";
    RunFor(8);
    EXPECT_EQ(scene.page->unlockImageText->Text(), "100%");
    EXPECT_FALSE(scene.page->videoButtonAnim->show) << "the bar is full";
    EXPECT_TRUE(scene.page->coinsVideoButtonAnim->show);
    EXPECT_TRUE(scene.page->getButtonAnim->show);
    scene.page->ButtonGet();
    scene.page->ButtonGet();
    EXPECT_EQ(scene.wallet->CoinsValue(), 500u) << "paid once";
}

TEST(MatchRaceResultScreen, StreakMultipliesTheCoins) {
    const EndedRace scene(3);
    scene.race.control->SetCurrentProgress_0_1(0.5f);
    // A streak of 4 turns 1000 coins into 4,000 on the plain button, and the video button offers
    // four times that, 16,000.
    scene.End(true, 4, 1000);
    EXPECT_EQ(scene.page->getButtonTxts[0]->Text(), "4,000");
    EXPECT_EQ(scene.page->coinsVideoRewardTxt->Text(), "16,000");
    EXPECT_EQ(scene.page->coinsEarnedVideoRewardTxt->Text(), "EARNED: 16,000");
    EXPECT_FALSE(scene.page->rewardMultiplierObjects[0]->IsActiveSelf());
    EXPECT_TRUE(scene.page->rewardMultiplierObjects[2]->IsActiveSelf()) << "the last one stands for all beyond";
    RunFor(5);
    EXPECT_TRUE(scene.page->videoButtonAnim->show);
    // A victory at level 3 adds a quarter here, 0.5 + 0.25. The video reward then fills the last
    // quarter, which hands over the vehicle.
    EXPECT_EQ(scene.race.control->CurrentProgress_0_1(), 0.75f);
    scene.page->AddVideoReward();
    EXPECT_TRUE(scene.IsUnlocked(MoonRover));
}

TEST(MatchRaceResultScreen, DefeatKeepsLevelAndProgress) {
    const EndedRace scene(3);
    scene.race.control->SetCurrentProgress_0_1(0.5f);
    // After a defeat the bar stays at its old 50% and no video is offered to fill it, yet the
    // coins can still be collected.
    scene.End(false, 1);
    RunFor(5);
    EXPECT_EQ(scene.race.control->CurrentLevel(), 3);
    EXPECT_EQ(scene.race.control->CurrentProgress_0_1(), 0.5f);
    EXPECT_EQ(scene.page->unlockImageText->Text(), "50%");
    EXPECT_FALSE(scene.page->videoButtonAnim->show);
    EXPECT_TRUE(scene.page->getButtonAnim->show);
}

// The outcome comes at once then, without a waiting screen that brings the page back.
TEST(MatchRaceResultScreen, ButtonsComeBackWhenNoVideoCanPlay) {
    const EndedRace scene(3);
    scene.End(true, 1);
    while (!scene.page->coinsVideoButtonAnim->show) RunFrames(1);
    // The video button appears first, so the press below comes before the plain button has had its
    // turn.
    EXPECT_FALSE(scene.page->getButtonAnim->show);
    scene.page->CoinsButtonVideoAd();
    RunFor(2);
    EXPECT_TRUE(scene.page->getButtonAnim->show);
    EXPECT_TRUE(scene.page->coinsVideoButtonAnim->show);
}

TEST(MatchRaceResultScreen, TicketPaysTheMultiple) {
    const EndedRace scene(3);
    SceneObject::Create("Bridge")->Add<TQPluginsBinding>()->SetEnabled(false);
    TQPluginsBinding::IsInitialized = true;
    scene.wallet->AddTickets(1, true, false);
    scene.End(true, 1);
    while (!scene.page->coinsVideoButtonAnim->show) RunFrames(1);
    scene.page->CoinsButtonVideoAd();
    // Read after the press, because the multiplier in force at that moment is the one paid: with
    // 3, say, the wallet must hold 1500.
    const int multiplier = scene.page->multiplierIndicator->GetCurrentMultiplier();
    RunFor(2);
    EXPECT_EQ(scene.wallet->CoinsValue(), 500u * multiplier);
    EXPECT_TRUE(scene.page->continueButtonAnim->show);
    EXPECT_FALSE(scene.page->getButtonAnim->show);
}

TEST(MatchRaceResultScreen, NoNextVehicleWhenAllAreOwned) {
    const EndedRace scene(3);
    while (scene.race.control->CanUnlockAnyCar()) scene.race.control->UnlockFirstLockedCar();
    scene.End(true, 1);
    RunFor(5);
    // Leaving for another board and returning opens the page a second time in the same race. The
    // prize panel must stay hidden then too, and the coins must remain collectable.
    scene.boards.manager->ShowBoard(Board::waitForPM);  // a video
    scene.boards.manager->ShowBoard(Board::resultPage);
    EXPECT_FALSE(scene.page->unlockImageAnim->show);
    EXPECT_TRUE(scene.page->getButtonAnim->show);
}

TEST(CoinsPerfect, PaysForSwapsAndTheEnd) {
    const EndedRace scene(2);
    auto* coins = Placed<CoinsPerfect>(SceneObject::Create("Coins"), [](CoinsPerfect& it) {
        it.coinsContent = SceneObject::Create("Content");
        it.texts = {it.coinsContent->Add<Text3D>()};
        it.anims = {SceneObject::Create("Tween", it.coinsContent)->Add<AnimatedObject>()};
        it.anims[0]->useScale = true;
        // A straight curve over ten seconds makes the scale equal to the seconds run, so a
        // restarted tween shows itself by a smaller scale.
        it.anims[0]->scaleCurve = Curve::Linear(0, 0, 10, 10);
        it.anims[0]->SetAnimDuration(10);
        // The index is the length of the perfect streak, and longer streaks take the last entry:
        // 50 for the first swap, 100 for the second and those after it.
        it.coinsPerPerfect = {0, 50, 100};
    });
    RunFrames(1);
    CarType* car = scene.race.control->CurrentCar;
    // Each swap stands with the total after it: +50, +100, +100, then a miss that adds nothing and
    // breaks the streak, so the next one pays 50 again. The count in the event stays 1 throughout,
    // so the component has to keep the streak itself.
    const std::pair<bool, int> swaps[]{{true, 50}, {true, 150}, {true, 250}, {false, 250}, {true, 300}};
    for (const auto& [isPerfect, total] : swaps) {
        CarTypeController::CarTypeChangedEvent.Raise(car, isPerfect, 1);
        EXPECT_EQ(scene.page->coinsTotal, total);
    }
    car->SetWorldPosition({20, 0, 0});
    RunFor(0.5);
    EXPECT_NE(coins->texts[0]->text, "+50") << "it counts up";
    EXPECT_EQ(coins->coinsContent->Position().x, 20);
    RunFor(0.5);
    EXPECT_EQ(coins->texts[0]->text, "+50");
    const auto size = [&] { return coins->anims[0]->Host()->LocalScale().x; };
    const float before = size();
    CarTypeController::LevelEndedEvent.Raise(car, car, true, 2);
    // The end adds 500, and 150 for each of the 2 perfects it reports: 300 + 500 + 300 = 1100.
    EXPECT_EQ(scene.page->coinsTotal, 300 + 500 + 2 * 150);
    RunFrames(1);
    EXPECT_LT(size(), before) << "each amount has its whole time";
}

TEST(PerfectLabel, PraisesInChangingWords) {
    auto* label = Placed<PerfectLabel>(SceneObject::Create("Label"), [](PerfectLabel& it) {
        for (int i = 0; i < 3; ++i) it.labelTypes.push_back(SceneObject::Create("Praise"));
        it.indicatorValues = {SceneObject::Create("Value")->Add<UiText>()};
    });
    RunFrames(1);
    // No label has this index, so the first comparison can't fail by chance.
    int last = -1;
    for (int perfects = 2; perfects < 20; ++perfects) {
        CarTypeController::CarTypeChangedEvent.Raise(nullptr, true, perfects);
        EXPECT_EQ(std::ranges::count_if(label->labelTypes, [](const auto& one) { return one->IsActiveSelf(); }), 1);
        EXPECT_NE(std::exchange(last, PerfectLabel::lastTypeIndex), PerfectLabel::lastTypeIndex);
    }
    EXPECT_EQ(label->indicatorValues[0]->Text(), "X19");
    CarTypeController::CarTypeChangedEvent.Raise(nullptr, false, 1);
    EXPECT_EQ(label->indicatorValues[0]->Text(), "");

    // With a single label left there is no other word to change to. The choice must still come to
    // an end and show the same one twice in a row.
    label->labelTypes.resize(1);
    for (int i = 0; i < 2; ++i) CarTypeController::CarTypeChangedEvent.Raise(nullptr, true, 2);
    EXPECT_TRUE(label->labelTypes[0]->IsActiveSelf()) << "the only one comes again";
}
