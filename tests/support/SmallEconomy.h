/*
 * Opens a main scene whose upgrades, buttons and roster are written out as JSON with fixed numbers
 * that tests can count on. Scene provides the vehicle files and puts the description together;
 * Open loads it and lets five frames pass. The static accessors dereference their instances, so
 * they are for use after Open. Extra fields and objects are spliced in as text and must be valid
 * JSON without a leading comma.
 */
#pragma once
#include <string>

#include "engine/storage/Resources.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"

/// A main scene with upgrades, their three buttons and a roster of eight vehicles:
/// `SmallEconomy().Open();` or, with other levels, `SmallEconomy economy; economy.scene.levels = ...; economy.Open();`
struct SmallEconomy {
    /// Positions in the roster.
    enum Car { CarA, CarB, CarC, CarD, ForGems1, ForGems2, ForVisit, ForApp, CarCount };

    MainScene scene{.edition = Edition02};
    std::string roster;    ///< more fields of the roster: `"selectCarAfterUnlocked": false`
    std::string upgrades;  ///< more fields of the upgrades
    std::string objects;   ///< more objects of the scene

    void Open() const {
        // A static flag, so a value left by an earlier test would otherwise carry over.
        TQPluginsBinding::isInReview = false;
        Scene().Open();
        RunFrames(5);
    }
    MainScene Scene() const {
        // Provides a file for each name in carParameters below. The order there must follow the
        // enum Car: ForGems1 is position 4 and thus CarE, ForApp is 7 and thus CarH.
        for (const char* name : {"A", "B", "C", "D", "E", "F", "G", "H"}) ProvideCar(std::string("Car") + name);
        // Works on a copy. Components and objects set on `scene` by a caller are overwritten here;
        // use `upgrades`, `roster` and `objects` instead.
        MainScene whole = scene;
        // The last two numbers of a price key are the slopes into and out of it, chosen so that
        // the price runs straight between keys. From 10 to 50 it rises from 600 to 6000, which is
        // 5400 / 40 = 135 a step, so at 20 it is 600 + 10 * 135 = 1950. Changing a price means
        // changing the slopes on both sides.
        whole.components = R"({"type": "CarParameterManager", "engineUpgradeButton": "#EngineButton",
            "tiresUpgradeButton": "#TiresButton", "offlineEarningsUpgradeButton": "#BonusButton",
            "priceCurve": [[0, 100, 50, 50], [10, 600, 50, 135], [50, 6000, 135, 280], [100, 20000, 280, 800],
                           [200, 100000, 800, 800]],
            "timeScaleCurve": {"line": [0, 1, 200, 1.15]},
            "minParameters": {"torque": 800, "jumpBoost": 0.1, "flyingBoost": 4, "coinsMultiplier": 0.1},
            "maxParameters": {"torque": 2500, "jumpBoost": 0.8, "flyingBoost": 14, "coinsMultiplier": 2},
            "max200Parameters": {"torque": 3500, "jumpBoost": 1.1, "flyingBoost": 20, "coinsMultiplier": 4})" +
                           After(upgrades) + R"(}, {"type": "NewCarCounterManager", "timerObject": "#Timer",
            "noTimerObject": "#NoTimer", "carParameters": [{"name": "CarA"}, {"name": "CarB", "weight": 1200},
            {"name": "CarC", "itsWideVehicle": true}, {"name": "CarD"}, {"name": "CarE", "isUnlockedByGems": true},
            {"name": "CarF", "isUnlockedByGems": true}, {"name": "CarG", "socialType": "TWITTER", "addMoreCoins": true},
            {"name": "CarH", "crossPromoType": "PromoApp03", "addMoreBoostFactor": 1.2}])" +
                           After(roster) + "}";
        // These names are the targets of the "#" references in the components above.
        whole.objects = Button("EngineButton", "ENGINE") + ", " + Button("TiresButton", "BOOST") + ", " +
                        Button("BonusButton", "COINS") + R"(, {"name": "Timer"}, {"name": "NoTimer"})" + After(objects);
        return whole;
    }

    static NewCarCounterManager& Roster() { return *NewCarCounterManager::Instance(); }
    static CarParameterManager& Upgrades() { return *CarParameterManager::Instance(); }
    static CoinsManager& Wallet() { return *CoinsManager::Instance(); }

    // File, template and object share one name, so a test can provide a further vehicle with a
    // single call.
    static void ProvideCar(const std::string& name) {
        engine::Resources::Provide(
            "Cars/" + name + ".json",
            R"({"template": ")" + name + R"(", "objects": [{"name": ")" + name + R"(", "components": [
            {"type": "Body"}, {"type": "RearWheelDrive"}]}]})");
    }
    /// Ends the current run, if any, and loads the main scene anew.
    static void Reload() {
        GameManager::Instance()->RestartLevel();
        RunFrames(10);
    }

private:
    // The type is separate from the object's name: "TiresButton" has the type BOOST and
    // "BonusButton" COINS.
    static std::string Button(const std::string& name, const std::string& type) {
        return R"({"name": ")" + name + R"(", "components": [{"type": "UpgradeButton", "buttonType": ")" + type +
               "\"}]}";
    }
    static std::string After(const std::string& more) { return more.empty() ? "" : ", " + more; }
};
