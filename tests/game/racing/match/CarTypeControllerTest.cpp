/*
 * Takes the race controller through finishes, swaps of vehicle and the unlocking of new ones.
 * Vehicles are moved by hand and a few frames are run, so a test needn't wait for them to cover
 * the road. `Start` has to come before a swap, since `ChangeCar` refuses without it; progress and
 * unlocks need no running race.
 */
#include <gtest/gtest.h>

#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/ChunkPicker.h"
#include "tests/game/racing/match/RaceOnChunks.h"

using namespace engine;
using enum CarTypeEnum;

TEST(CarTypeController, WinnerRollsOutToItsPlatform) {
    const RaceOnChunks race;
    std::vector<bool> ends;
    CarTypeController::LevelEndedEvent.Subscribe(
        [&](CarType*, CarType*, bool isVictory, int) { ends.push_back(isVictory); });
    EXPECT_FALSE(race.control->ChangeCar(Jeep, false)) << "not before the start";
    race.Start();
    race.control->OpponentCurrentCar->SetWorldPosition({5, 0, 0});
    RunFrames(2);
    EXPECT_EQ(CarTypeController::PlayerPosition, 2);
    while (race.road->NextChunk) race.GoBeforeEnd(-1);
    // Both pass the end in the same frame.
    const float end = race.road->CurrentChunk->EndPosition().x;
    // The opponent stands 1 m past the end and `GoBeforeEnd(-1)` takes the player past it too; the
    // player wins the tie. The two perfects decide which platform the car rolls out to.
    race.control->OpponentCurrentCar->SetWorldPosition({end + 1, 0, 0});
    race.control->CurrentPerfects = 2;
    race.GoBeforeEnd(-1);
    EXPECT_EQ(ends, std::vector{true});
    EXPECT_TRUE(race.control->IsFinishAnim);
    EXPECT_FALSE(race.control->ChangeCar(Jeep, false));
    RunFor(8);
    EXPECT_FALSE(race.control->IsFinishAnim);
    EXPECT_FALSE(race.control->CurrentCar->IsEnabled());
    EXPECT_NEAR(race.control->CurrentCar->WorldPosition().x, end + 22, 8) << "the second platform";
    EXPECT_EQ(ends.size(), 1u);
}

TEST(CarTypeController, OpponentWinsWhenItIsThereFirst) {
    const RaceOnChunks race;
    race.Start();
    for (int i = 0; i < 4; ++i) {
        // One metre past the end of its chunk is enough for the next frame to hand the opponent on
        // to the following one, so a few turns take it to the finish while the player is still on
        // the way.
        race.control->OpponentCurrentCar->SetWorldPosition(
            {race.road->OpponentCurrentChunk->EndPosition().x + 1, 0, 0});
        RunFrames(1);
    }
    EXPECT_FALSE(race.control->IsGame);
    EXPECT_FALSE(race.control->ItsVictory);
    RunFor(4);
    EXPECT_FALSE(race.control->CurrentCar->IsEnabled()) << "both stop at once";
}

TEST(CarTypeController, VehicleOnTheRoadIsReplaced) {
    const RaceOnChunks race;
    race.Start();
    RunFor(1);
    // Kept before the swap, because `CurrentCar` is another object afterwards; the new vehicle
    // must take over speed and place unchanged.
    const CarType* before = race.control->CurrentCar;
    const float speed = before->Velocity;
    const Vector3 place = before->LocalPosition();
    EXPECT_GT(speed, 5);
    EXPECT_FALSE(race.control->ChangeCar(before->carType, false)) << "it drives already";
    EXPECT_FALSE(race.control->ChangeCar(Yacht, true)) << "there is none";
    EXPECT_TRUE(race.control->ChangeCar(Tank, false));
    EXPECT_FALSE(before->Host()->IsActiveSelf());
    EXPECT_EQ(race.control->CurrentCar->carType, Tank);
    EXPECT_EQ(race.control->CurrentCar->Velocity, speed);
    EXPECT_EQ(race.control->CurrentCar->LocalPosition(), place);
}

TEST(CarTypeController, OpponentOnlyErrsWhileItLeads) {
    const RaceOnChunks race(10);
    race.Start();
    const struct {
        // Metres the opponent is ahead: 30 puts it at 10 and the player at -20, while -30 turns
        // this round.
        float lead;
        bool isPerfect;
    } cases[]{{-30, true}, {30, false}};
    for (const auto& [lead, isPerfect] : cases) {
        int right = 0, wrong = 0;
        // The choice is random, so 300 seconds are sampled: behind, not one may be wrong; ahead,
        // at least one has to be.
        for (int second = 0; second < 300; ++second) {
            // Both stay within the first chunk.
            race.control->CurrentCar->SetWorldPosition({lead < 0 ? 10.0f : -20.0f, 0, 0});
            race.control->OpponentCurrentCar->SetWorldPosition({lead < 0 ? -20.0f : 10.0f, 0, 0});
            RunFor(1);
            const bool fits =
                race.control->OpponentCurrentCarType == race.road->OpponentCurrentChunk->RandomBestCarType();
            ++(fits ? right : wrong);
        }
        EXPECT_EQ(wrong == 0, isPerfect) << right << " " << wrong;
    }
    // All that the level offers is the best type, too.
    race.control->OpponentAvailableCarTypes = {Jeep, Jeep, Jeep};
    // With no misfit to pick, the draw has to settle for the best type.
    race.control->OpponentCurrentCarType = Jeep;
    EXPECT_EQ(race.control->GetRandomOpponentCarType(0, Jeep), Jeep);
}

TEST(CarTypeController, VictoriesUnlockVehiclesInOrder) {
    const RaceOnChunks race;
    EXPECT_TRUE(race.control->IsCarUnlocked(Snowmobile)) << "free";
    EXPECT_FALSE(race.control->IsCarUnlocked(MoonRover));
    EXPECT_EQ(race.control->GetNextCarSprite(), race.control->GetSprite(MoonRover));
    // Share of the next vehicle that a win brings: level 0 fills the bar alone, levels 1 and 2
    // fill it together, and so do levels 3 to 6 with a quarter each.
    const float steps[]{1, 0.5f, 0.5f, 0.25f, 0.25f, 0.25f, 0.25f, 0.1f, 0.1f};
    for (int level = 0; level < int(std::size(steps)); ++level)
        EXPECT_EQ(CarTypeController::AddLevelProgress_0_1(level), steps[level]) << level;

    race.control->SetCurrentProgress_0_1(0.9f);
    // 1.15 reaches the full 1, so the first locked vehicle is unlocked and the bar begins again at
    // 0, not at 0.15.
    race.control->SetCurrentProgress_0_1(0.9f + 0.25f);
    EXPECT_EQ(race.control->CurrentProgress_0_1(), 0) << "the rest is lost";
    EXPECT_EQ(SettingsStore::GetInt("cu3"), 1);
    EXPECT_EQ(UI::CarSelect::CarSelectPanel::ShowSliderOnID, int(MoonRover));
    EXPECT_TRUE(ChunkPicker::ForceShowPickerAnimation);
    EXPECT_EQ(race.control->UnlockedLevelsCount(), 4);
    race.control->UnlockFirstLockedCar();
    EXPECT_FALSE(race.control->CanUnlockAnyCar());
    EXPECT_FALSE(race.control->GetNextCarSprite());
}

TEST(CarTypeController, VideoUnlocksTheVehicleAskedFor) {
    PlayEdition(Edition10);
    const RaceOnChunks race;
    race.control->UnlockCarByVideoSuccess();
    EXPECT_EQ(race.control->UnlockedLevelsCount(), 3) << "nobody asked";
    // The failed request must be forgotten, or the success reported next would still unlock the
    // Tank.
    race.control->UnlockCarByVideo(Tank);  // no video can be shown here
    race.control->UnlockCarByVideoSuccess();
    EXPECT_FALSE(race.control->IsCarUnlocked(Tank)) << "it failed before";

    auto* bridge = SceneObject::Create("Bridge")->Add<TQPluginsBinding>();
    bridge->SetEnabled(false);
    TQPluginsBinding::IsInitialized = true;
    // With the plugin marked as ready and one ticket in the wallet, the request succeeds before
    // the call returns. It unlocks the Tank although MoonRover comes first in order.
    SceneObject::Create("Wallet")->Add<CoinsManager>()->AddTickets(1, true, false);
    race.control->UnlockCarByVideo(Tank);
    EXPECT_TRUE(race.control->IsCarUnlocked(Tank));
    EXPECT_FALSE(race.control->IsCarUnlocked(MoonRover));
}
