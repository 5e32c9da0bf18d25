/*
 * Checks which vehicle the garage loads: the player's choice, the one a level forces, or the first
 * when a choice can't be loaded. The tests open a small scene through SmallEconomy, change the
 * choice through Garage(), and let frames run or reload the scene before reading LoadedCar(),
 * because loading isn't done when the choice returns. Levels, edition and roster settings go into
 * the SmallEconomy object before Open(), as the vehicle is picked while the scene opens.
 */
#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "game/economy/roster/CarParameterValues.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

NewCarCounterManager& Garage() {
    return SmallEconomy::Roster();
}
// Gives "none" while no vehicle is loaded, so a comparison fails with readable text instead of
// following a null pointer. A loaded vehicle's name ends in "(Clone)".
std::string LoadedCar() {
    return Garage().CarScript() ? Garage().CarScript()->ObjectName() : "none";
}

void PlayOneRun() {
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    SmallEconomy::Reload();
}

}  // namespace

TEST(Roster, AnyUnlockedVehicleIsChosenAndStaysChosen) {
    SmallEconomy().Open();
    EXPECT_EQ(LoadedCar(), "CarA(Clone)");
    // The first vehicle comes by default, and nothing may be stored until the player has chosen.
    EXPECT_FALSE(SettingsStore::Has("selectedCar"));
    for (int i = 1; i < SmallEconomy::CarCount; ++i) {
        Garage().UnlockCarManually(i, true);
        // Unlocking selects the vehicle at once but loads it over later frames, so the flag is
        // down here and the name is read after five frames.
        EXPECT_FALSE(Garage().IsCarLoaded);
        RunFrames(5);
        EXPECT_EQ(LoadedCar(), Garage().CarParameters()[i].name + "(Clone)");
        EXPECT_FALSE(Garage().ChangeCar(i, true)) << "selected already";
    }
    // The vehicles loaded along the way must be gone. A second one left in the scene would make
    // this count 2.
    EXPECT_EQ(FindAll<RearWheelDrive>().size(), 1u);
    EXPECT_FLOAT_EQ(Garage().AddMoreBoostFactor(), 1.2f);

    Garage().ChangeCar(SmallEconomy::CarC, true);
    PlayOneRun();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    // After the restart the choice can come back only from what was stored.
    World::Restart();
    SmallEconomy().Open();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    EXPECT_TRUE(Garage().ItsWideVehicle());
}

TEST(Roster, VehiclesComeToLifeAtTheStartOfTheLevel) {
    SmallEconomy().Open();
    const auto* start = Thing("Start").At(0, 30, -80).Place()->Add<StartingPlayerLocation>();
    Garage().ChangeCar(SmallEconomy::CarC, true);
    // Looking after each single frame catches a vehicle that appears elsewhere and is moved to the
    // start later. Frames without a vehicle pass, so the last check makes sure that one did load.
    for (int frame = 0; frame < 5; ++frame) {
        RunFrames(1);
        for (const auto* car : FindAll<RearWheelDrive>()) EXPECT_LT(Distance(car->Position(), start->Position()), 1);
    }
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
}

TEST(Roster, AMissingOrBrokenVehicleGivesWayToTheFirst) {
    SmallEconomy().Open();
    // The first content is empty. The second can be read, but its object has a name and no
    // components.
    for (const char* content : {"", R"({"template": "CarB", "objects": [{"name": "CarB"}]})"}) {
        Resources::Provide("Cars/CarB.json", content);
        Garage().UnlockCarManually(SmallEconomy::CarB, true);
        RunFrames(10);
        EXPECT_EQ(LoadedCar(), "CarA(Clone)") << content;
        // The selection goes back to the first vehicle too, not just the model on display.
        EXPECT_EQ(Garage().SelectedCarID(), SmallEconomy::CarA);
    }
}

TEST(Roster, ALevelForcesItsVehicleUntilThePlayerTakesASpecialOne) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC"})";
    economy.Open();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    EXPECT_TRUE(Garage().IsCarUnlocked(SmallEconomy::CarC));

    // CarG is the special vehicle meant by ForVisit. It takes the place of the forced one, which
    // an ordinary choice such as CarA below doesn't.
    Garage().UnlockCarManually(SmallEconomy::ForVisit, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarG(Clone)");
    // ChangeCar returns true here although the vehicle is already selected: on a special one it
    // undoes the choice, and the forced CarC returns.
    EXPECT_TRUE(Garage().ChangeCar(SmallEconomy::ForVisit, true)) << "a second tap gives it back";
    RunFrames(5);
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");

    Garage().ChangeCar(SmallEconomy::CarA, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
}

TEST(Roster, OneEditionForcesAnotherVehicleOnApplePhones) {
    // Platform and edition must be set before the scene opens, since the vehicle is read right
    // after Open() with no frames in between.
    Device::facts.platform = Platform::Apple;
    SmallEconomy economy;
    economy.scene.edition = Edition20;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC", "forcedHeroIOS": "CarD"})";
    economy.Open();
    EXPECT_EQ(LoadedCar(), "CarD(Clone)");
}

TEST(Roster, ForcedVehiclesStandFirstWhereTheWholeRosterPlays) {
    SmallEconomy economy;
    // The forced vehicles move to the front in level order, and the second CarB adds nothing: B,
    // D, then the rest as A, C, E, F, G, H.
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarB"},
                              {"sceneName": "Level02", "prefsID": 2, "forcedHero": "CarD"},
                              {"sceneName": "Level02", "prefsID": 3, "forcedHero": "CarB"})";
    economy.roster = R"("useDefaultWithForcedVehicles": true)";
    economy.Open();
    std::string order;
    for (const auto& entry : Garage().CarParameters()) order += entry.name.back();
    EXPECT_EQ(order, "BDACEFGH");
    EXPECT_EQ(LoadedCar(), "CarB(Clone)");
    // IDs are places in the new order, so 1 means CarD here and 0 means CarB.
    Garage().UnlockCarManually(1, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarD(Clone)") << "any choice counts there";
    EXPECT_EQ(CarParameterValues::GetValue(0, CarParameterValues::WEIGHT), 1200) << "in the new order too";
}
