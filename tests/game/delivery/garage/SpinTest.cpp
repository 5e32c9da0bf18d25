/*
 * Checks the wheel that gives one free railcar a day. ShowBoard fills six sectors with units from
 * the catalogue, StopButtonDown settles the prize, and the unit joins the garage's composition
 * when the wheel has run out or the board is closed. The day of use is kept, so the tests move the
 * clock to reach the next day.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "game/delivery/garage/SpinTheTrain.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

namespace {
// A wheel with six sector images in a scene where two kinds of unit can be won, at catalogue
// indices 1 and 2.
struct Wheel : DeliveryEconomy {
    SpinTheTrain* wheel;

    Wheel() {
        game->RAILCARS_USED_IN_THIS_GAME[0].hideInButtons = true;  // leaves flatcar and hopper
        wheel = Placed<SpinTheTrain>(SceneObject::Create("Spin"), [&](auto& spin) {
            spin.spinTheTrainBoardAnim = Panel("Wheel");
            spin.rotateTrans = Element("Disc", screen).Rect()->Host();
            spin.buttonParent = Element("Open", screen).Rect()->Host();
            spin.winText = Element("Text", screen).template With<UiText>();
            for (int i = 0; i < 6; ++i)
                spin.priceImages.push_back(Element("Unit", spin.rotateTrans).template With<UiImage>());
        });
        RunFrames(2);
    }
};
}  // namespace

TEST(DeliverySpin, PointerFindsTheSector) {
    // Each sector spans 60 degrees and the numbering is one ahead: 59.9 lies in the first span and
    // gives 1, while 300 lies in the sixth and wraps round to 0.
    const std::pair<float, int> cases[] = {{0, 1}, {59.9f, 1}, {60, 2}, {240, 5}, {300, 0}, {359.5f, 0}};
    for (const auto& [angle, index] : cases) EXPECT_EQ(SpinTheTrain::GetPriceIndex(angle), index) << angle;
}

TEST(DeliverySpin, GivesOneUnitADay) {
    Wheel scene;
    EXPECT_FALSE(scene.wheel->buttonParent->IsActive()) << "not before the third level";
    scene.wheel->ShowBoard();
    // Two kinds share the six sectors evenly, three each.
    EXPECT_EQ(std::ranges::count(scene.wheel->priceRailcarType, 1), 3);
    EXPECT_EQ(std::ranges::count(scene.wheel->priceRailcarType, 2), 3);
    RunFor(1);
    scene.wheel->StopButtonDown();
    // The second press must neither move the result nor give a second unit.
    scene.wheel->StopButtonDown();
    // The prize is already fixed by the press, so it can be read while the wheel is still turning.
    const int prize = scene.wheel->priceRailcarType[size_t(scene.wheel->currentIndex)];
    RunFor(6);
    ASSERT_EQ(scene.garage->trainConfig.size(), 2u);
    EXPECT_EQ(scene.garage->trainConfig[1], scene.game->RAILCARS_USED_IN_THIS_GAME[size_t(prize)].type);
    EXPECT_EQ(scene.wheel->winText->Text(), prize == 1 ? "You have won a flatcar." : "You have won a hopper.");
    EXPECT_TRUE(scene.wheel->WasUsedToday());

    scene.wheel->HideBoard();
    scene.wheel->ShowBoard();
    RunFor(1);
    // On the same day the wheel can be shown again, but stopping it adds nothing.
    scene.wheel->StopButtonDown();
    RunFor(6);
    EXPECT_EQ(scene.garage->trainConfig.size(), 2u);
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(86400));
    EXPECT_FALSE(scene.wheel->WasUsedToday());

    scene.wheel->HideBoard();
    scene.wheel->ShowBoard();
    RunFor(1);
    scene.wheel->StopButtonDown();
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(86400));  // midnight passes before the unit is given
    RunFor(6);
    EXPECT_EQ(scene.garage->trainConfig.size(), 3u);
    // The use belongs to the day of the press, so after midnight the new day's turn is still open.
    EXPECT_FALSE(scene.wheel->WasUsedToday());
}

TEST(DeliverySpin, WhoClosesTheWheelAtOnceHasTheUnit) {
    Wheel scene;
    scene.wheel->ShowBoard();
    RunFor(1);
    scene.wheel->StopButtonDown();
    RunFor(1);
    // Closing hands the unit over at once. The wheel would have finished later, and that end must
    // not give it again.
    scene.wheel->ComeBackTomorrowButtonDown();
    EXPECT_EQ(scene.garage->trainConfig.size(), 2u);
    EXPECT_TRUE(scene.wheel->WasUsedToday());
    RunFor(3);
    EXPECT_EQ(scene.garage->trainConfig.size(), 2u) << "once";
}

TEST(DeliverySpin, WheelWithoutUnitsCannotBeStopped) {
    Wheel scene;
    scene.wheel->stopButtonRectAnim = scene.Panel("Stop");
    // Hidden beforehand, so just ShowBoard could bring it up.
    scene.wheel->stopButtonRectAnim->HideImmediately();
    for (auto& info : scene.game->RAILCARS_USED_IN_THIS_GAME) info.hideInButtons = true;
    scene.wheel->ShowBoard();
    EXPECT_FALSE(scene.wheel->stopButtonRectAnim->show);
}
