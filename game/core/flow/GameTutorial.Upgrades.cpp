/*
 * Leads the player through buying the first engine and boost upgrade before the next run.
 * ThirdTutorialEnable decides whether the step is needed and raises IsThirdTutorialEnabled, which
 * keeps StartGameplay from starting. Purchases come back as upgrade events; when both upgrades are
 * marked, StartFirstUpgradedRun closes the step and starts the run. Meanwhile GrantWhatIsMissing
 * tops up the wallet, so the step can't get stuck for lack of coins.
 */
#include "game/core/flow/GameTutorial.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

using namespace engine;

namespace {
/// What the next upgrades cost and which were made.
struct Upgrades {
    // An engine price of -1 remains when neither parameter manager exists, and ThirdTutorialEnable
    // then leaves the step out.
    int enginePrice = -1, boostPrice = 0;
    int engineLevel = 0, boostLevel = 1;  ///< 2D vehicles have no boost to buy
};
}  // namespace

static Upgrades CurrentUpgrades() {
    if (auto* car = CarParameterManager::Instance())
        return {car->GetEngineUpgradePrice(), car->GetBoostUpgradePrice(), int(car->engineUpgradeIndex()),
                int(car->tiresUpgradeIndex())};
    // Asked only without a CarParameterManager. Boost price 0 and level 1 make the boost count as
    // bought, so the engine alone completes the step.
    if (auto* car = Car2DParameters::Instance()) return {car->GetEngineUpgradePrice(), 0, car->engineUpgradeIndex(), 1};
    return {};
}

void GameTutorial::InitUpgradeTutorial() {
    SetAllActive(thirdTutorialBlockInputs, false);
    InitAnims(thirdTutorialAnims);
    InitAnims(thirdTutorialImageAnims);
    InitAnims(thirdTutorialShowWhenEngineUpgrade);
    InitAnims(thirdTutorialShowWhenBoostUpgrade);
    SetAllActive(thirdTutorialEnableForEngineUpgrade, false);
    SetAllActive(thirdTutorialEnableForBoostUpgrade, false);
}

bool GameTutorial::ThirdTutorialEnable() {
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) return false;  // no buttons to buy with
    const Upgrades upgrades = CurrentUpgrades();
    // Level 0 means not bought yet. One missing upgrade is enough to open the step.
    if (upgrades.enginePrice == -1 || (upgrades.engineLevel > 0 && upgrades.boostLevel > 0)) return false;
    ListenToUpgrades();
    // Blocks CanStartGameplay until ThirdTutorialDisable lowers it again.
    IsThirdTutorialEnabled = true;
    SetAllActive(thirdTutorialBlockInputs, true);
    SetAllActive(thirdTutorialEnableForEngineUpgrade, true);
    SetAllActive(thirdTutorialEnableForBoostUpgrade, true);
    // An upgrade made earlier is treated as if just bought. These calls follow the activation
    // above because they switch their own part off again. The check at the top rules out that both
    // levels are above 0 here.
    if (upgrades.engineLevel > 0) ThirdTutorialUpgradedEngine();
    if (upgrades.boostLevel > 0) ThirdTutorialUpgradedBoost();
    CallAfter(0.9, &GameTutorial::StartGranting);  // seen as a gift once the purse is there
    ShowAll(thirdTutorialAnims);
    ShowAll(thirdTutorialImageAnims);
    return true;
}

/// Remote prices can arrive while the menu waits.
void GameTutorial::StartGranting() {
    TQPluginsBinding::InitializationEvent.Subscribe(this, &GameTutorial::GrantWhatIsMissing);
    GrantWhatIsMissing();
}

/// No run starts before everything is bought.
void GameTutorial::GrantWhatIsMissing() {
    // The delayed calls and the initialization event can arrive after the step is over; without
    // this check they would still hand out coins.
    if (!IsThirdTutorialEnabled) return;
    const Upgrades upgrades = CurrentUpgrades();
    // Adds up only what is still to buy. With engine 100, boost 150 and 80 coins in the purse, 170
    // are missing; once the engine is bought, 150 coins are left and the boost costs 150, so
    // nothing more is given.
    const int price =
        (upgrades.engineLevel > 0 ? 0 : upgrades.enginePrice) + (upgrades.boostLevel > 0 ? 0 : upgrades.boostPrice);
    CoinsManager* wallet = CoinsManager::Instance();
    // Signed 64-bit values let a full purse give a negative result instead of wrapping round to a
    // huge grant.
    const int64_t missing = int64_t(price) - int64_t(wallet->CoinsValue());
    if (missing <= 0) return;
    wallet->AddCoins(uint32_t(missing), true, false);
    PlaySfx(SfxManager::ClipType::pickupCoin);
}

/// Whoever spends the coins on something else must get on, too. Once the purchase is done: it may be one of the two.
void GameTutorial::CoinsChanged(uint32_t before, uint32_t now) {
    // Only a drop counts, so the coins that GrantWhatIsMissing adds don't set it off again.
    if (now < before) CallAfter(0, &GameTutorial::GrantWhatIsMissing);
}

// Listens to both kinds of vehicle without asking which is in use; their engine events share one
// handler.
void GameTutorial::ListenToUpgrades() {
    CoinsManager::CoinsChangedEvent.Subscribe(this, &GameTutorial::CoinsChanged);
    CarParameterManager::EngineUpgradeEvent.Subscribe(this, &GameTutorial::EngineUpgradeEvent);
    CarParameterManager::BoostUpgradeEvent.Subscribe(this, &GameTutorial::BoostUpgradeEvent);
    Car2DParameters::EngineUpgradeEvent.Subscribe(this, &GameTutorial::EngineUpgradeEvent);
}

// Mirrors ListenToUpgrades: a subscription added there needs its counterpart here, with the same
// method.
void GameTutorial::StopListeningToUpgrades() {
    CoinsManager::CoinsChangedEvent.Unsubscribe(this, &GameTutorial::CoinsChanged);
    CarParameterManager::EngineUpgradeEvent.Unsubscribe(this, &GameTutorial::EngineUpgradeEvent);
    CarParameterManager::BoostUpgradeEvent.Unsubscribe(this, &GameTutorial::BoostUpgradeEvent);
    Car2DParameters::EngineUpgradeEvent.Unsubscribe(this, &GameTutorial::EngineUpgradeEvent);
}

void GameTutorial::EngineUpgradeEvent(int) {
    // Upgrades bought outside the step raise the same event; unchecked, they could start a run
    // from the menu.
    if (IsThirdTutorialEnabled) ThirdTutorialUpgradedEngine();
}

void GameTutorial::BoostUpgradeEvent(int) {
    if (IsThirdTutorialEnabled) ThirdTutorialUpgradedBoost();
}

void GameTutorial::ThirdTutorialUpgradedEngine() {
    wasUpgradedEngine = true;
    // The mark is set first, so whichever purchase comes second starts the run, in either order.
    // The first one only changes what is shown.
    if (wasUpgradedBoost) return StartFirstUpgradedRun();
    ShowAll(thirdTutorialShowWhenEngineUpgrade);
    SetAllActive(thirdTutorialEnableForEngineUpgrade, false);
}

void GameTutorial::ThirdTutorialUpgradedBoost() {
    wasUpgradedBoost = true;
    if (wasUpgradedEngine) return StartFirstUpgradedRun();
    ShowAll(thirdTutorialShowWhenBoostUpgrade);
    SetAllActive(thirdTutorialEnableForBoostUpgrade, false);
}

void GameTutorial::StartFirstUpgradedRun() {
    // Must come first: StartGameplay refuses silently while IsThirdTutorialEnabled is set.
    ThirdTutorialDisable();
    GameManager::Instance()->StartGameplay();
}

void GameTutorial::ThirdTutorialDisable() {
    thirdTutorialHandEnabled = true;
    IsThirdTutorialEnabled = false;
    HandTutorialEnable(true);
    SetAllActive(thirdTutorialBlockInputs, false);
    HideAll(thirdTutorialAnims);
    HideAll(thirdTutorialImageAnims);
    // Hides the parts of both upgrades, as the order of the purchases decides which of them were
    // shown.
    HideAll(thirdTutorialShowWhenEngineUpgrade);
    HideAll(thirdTutorialShowWhenBoostUpgrade);
    SetAllActive(thirdTutorialEnableForEngineUpgrade, false);
    SetAllActive(thirdTutorialEnableForBoostUpgrade, false);
}
