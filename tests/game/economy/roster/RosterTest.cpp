#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "game/economy/wallet/CarParameterValues.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

NewCarCounterManager& Roster() {
    return SmallEconomy::Roster();
}
std::string LoadedCar() {
    return Roster().CarScript() ? Roster().CarScript()->ObjectName() : "none";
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
    EXPECT_FALSE(SettingsStore::Has("selectedCar"));
    for (int i = 1; i < SmallEconomy::CarCount; ++i) {
        Roster().UnlockCarManually(i, true);
        EXPECT_FALSE(Roster().IsCarLoaded);
        RunFrames(5);
        EXPECT_EQ(LoadedCar(), Roster().CarParameters()[i].name + "(Clone)");
        EXPECT_FALSE(Roster().ChangeCar(i, true)) << "selected already";
    }
    EXPECT_EQ(FindAll<RearWheelDrive>().size(), 1u);
    EXPECT_FLOAT_EQ(Roster().AddMoreBoostFactor(), 1.2f);

    Roster().ChangeCar(SmallEconomy::CarC, true);
    PlayOneRun();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    World::Restart();
    SmallEconomy().Open();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    EXPECT_TRUE(Roster().ItsWideVehicle());
}

TEST(Roster, AMissingOrBrokenVehicleGivesWayToTheFirst) {
    SmallEconomy().Open();
    for (const char* content : {"", R"({"template": "CarB", "objects": [{"name": "CarB"}]})"}) {
        Resources::Provide("Cars/CarB.json", content);
        Roster().UnlockCarManually(SmallEconomy::CarB, true);
        RunFrames(10);
        EXPECT_EQ(LoadedCar(), "CarA(Clone)") << content;
        EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarA);
    }
}

TEST(Roster, ALevelForcesItsVehicleUntilThePlayerTakesASpecialOne) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC"})";
    economy.Open();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
    EXPECT_TRUE(Roster().IsCarUnlocked(SmallEconomy::CarC));

    Roster().UnlockCarManually(SmallEconomy::ForVisit, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarG(Clone)");
    EXPECT_TRUE(Roster().ChangeCar(SmallEconomy::ForVisit, true)) << "a second tap gives it back";
    RunFrames(5);
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");

    Roster().ChangeCar(SmallEconomy::CarA, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarC(Clone)");
}

TEST(Roster, ForcedVehiclesStandFirstWhereTheWholeRosterPlays) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarB"},
                              {"sceneName": "Level02", "prefsID": 2, "forcedHero": "CarD"},
                              {"sceneName": "Level02", "prefsID": 3, "forcedHero": "CarB"})";
    economy.roster = R"("useDefaultWithForcedVehicles": true)";
    economy.Open();
    std::string order;
    for (const auto& entry : Roster().CarParameters()) order += entry.name.back();
    EXPECT_EQ(order, "BDACEFGH");
    EXPECT_EQ(LoadedCar(), "CarB(Clone)");
    Roster().UnlockCarManually(1, true);
    SmallEconomy::Reload();
    EXPECT_EQ(LoadedCar(), "CarD(Clone)") << "any choice counts there";
    EXPECT_EQ(CarParameterValues::GetValue(0, CarParameterValues::WEIGHT), 1200) << "in the new order too";
}
