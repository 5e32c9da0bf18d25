/*
 * Builds everything in the constructor, in a fixed order: catalogue and player's train first, then
 * the upgrades, the wallet and last the garage. The base class has made the game and the path
 * before that. Balance, upgrade buttons and panels all hang on the one `screen`, and the pointers
 * let a test reach the parts afterwards.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "tests/support/Boards.h"
#include "tests/support/DeliveryTrain.h"

/// A delivery game with the player's vehicle, a wallet, the three upgrades and the garage.
/// Prices start at 100 and grow by 15 %. The catalogue holds the locomotive, flatcar and hopper.
struct DeliveryEconomy : DeliveryTrain {
    Screen screen;
    TrainContainer* train;
    TrainCoinsManager* wallet;
    TrainUpgradesManager* upgrades;
    TrainManager* garage;

    explicit DeliveryEconomy(MultiProject::MultiProjectTypeEnum edition = Edition34) : DeliveryTrain(edition) {
        AddToCatalogue(RailcarType::locomotive, {CargoType::passengers});
        AddToCatalogue(RailcarType::flatcar);
        AddToCatalogue(RailcarType::hopper, {CargoType::coal});
        train = Add({RailcarType::locomotive});
        // Set after Add has activated the train, so it does not yet hold during the activation
        // itself.
        train->useRaycast = false;
        game->mainTrain = train;
        upgrades = Placed<TrainUpgradesManager>(engine::SceneObject::Create("Upgrades"), [&](auto& manager) {
            for (int i = 0; i < 3; ++i) AddTrack(manager, i);
        });
        wallet = Placed<TrainCoinsManager>(engine::SceneObject::Create("Wallet"), [&](auto& purse) {
            purse.coinsTextField = Element("Balance", screen).template With<engine::UiText>();
        });
        garage = engine::SceneObject::Create("Garage")->Add<TrainManager>();
    }

    // Appends one entry to each of five parallel lists, so a position means the same upgrade in
    // all of them. The number only names the button: calls must come in the order 0, 1, 2 for name
    // and position to agree.
    void AddTrack(TrainUpgradesManager& manager, int i) const {
        Element button = Element("Upgrade" + std::to_string(i), screen);
        button.With<engine::Button>();
        manager.upgradesTextLevel.push_back(Element("Level", button).With<engine::UiText>());
        manager.upgradesTextPrice.push_back(Element("Price", button).With<engine::UiText>());
        manager.upgradesInactiveImage.push_back(Element("Grey", button).With<engine::UiImage>());
        manager.upgradesBaseCost.push_back(100);
        // A factor, not a share: 100 times 1.15 is 115.
        manager.upgradesGrowthRate.push_back(1.15f);
    }

    /// A panel of the screen that slides in and out.
    GuiRectAnim* Panel(const char* name) const { return Element(name, screen).Size(400, 200).With<GuiRectAnim>(); }
};
