/*
 * Compares the sum of upgrade levels with a threshold and sets two lists of objects to opposite
 * states. It looks again at engine and boost upgrades only while the sum is still below, and stops
 * listening once the threshold is reached. A threshold from remote configuration that differs from
 * the object's own is kept in a static map by key, so objects created later with the same key
 * start with it and do not ask again.
 */
#include "game/vehicles/props/DisableObjectPerUpgrade.h"

#include "game/core/flow/GameManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void DisableObjectPerUpgrade::OnCreate() {
    const int* known = remoteValues.Find(REMOTE_VALUE_KEY);
    if (known) disableFromSumUpgrades = *known;
    UpdateObjects();
    if (currentObjectState) Listen();
    if (known || REMOTE_VALUE_KEY.empty()) return;
    if (TQPluginsBinding::IsReady())
        TQPluginsInitialization();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &DisableObjectPerUpgrade::TQPluginsInitialization);
}

void DisableObjectPerUpgrade::OnDestroy() {
    StopListening();
}

void DisableObjectPerUpgrade::Listen() {
    CarParameterManager::BoostUpgradeEvent.Subscribe(this, &DisableObjectPerUpgrade::UpgradeListener);
    CarParameterManager::EngineUpgradeEvent.Subscribe(this, &DisableObjectPerUpgrade::UpgradeListener);
}

void DisableObjectPerUpgrade::StopListening() {
    CarParameterManager::BoostUpgradeEvent.Unsubscribe(this, &DisableObjectPerUpgrade::UpgradeListener);
    CarParameterManager::EngineUpgradeEvent.Unsubscribe(this, &DisableObjectPerUpgrade::UpgradeListener);
}

void DisableObjectPerUpgrade::UpdateObjects() {
    const auto* upgrades = CarParameterManager::Instance();
    // Without the manager nothing is switched and currentObjectState stays true at creation, so
    // OnCreate listens all the same.
    if (!upgrades) return;
    // With the default of 4, a sum of 3 keeps objectsToDisable shown, and a sum of 4 swaps the
    // lists.
    currentObjectState = upgrades->SumUpgradesLvl() < disableFromSumUpgrades;
    for (SceneObject* object : objectsToDisable)
        if (object) object->SetActive(currentObjectState);
    for (SceneObject* object : objectsToEnable)
        if (object) object->SetActive(!currentObjectState);
    if (!currentObjectState) StopListening();
}

void DisableObjectPerUpgrade::TQPluginsInitialization() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &DisableObjectPerUpgrade::TQPluginsInitialization);
    const int wanted = Utils::RemoteValue::GetParameter(REMOTE_KEY_CONST + REMOTE_VALUE_KEY, disableFromSumUpgrades);
    if (wanted == disableFromSumUpgrades) return;  // maybe no remote value at all, which says nothing to others
    disableFromSumUpgrades = remoteValues[REMOTE_VALUE_KEY] = wanted;
    if (GameManager::wasInGameplay) return;
    // The old subscription goes first, or Listen below would add a second one.
    StopListening();
    UpdateObjects();
    if (currentObjectState) Listen();
}

DESCRIBE(DisableObjectPerUpgrade, Component) {
    FIELDS(REMOTE_VALUE_KEY, disableFromSumUpgrades, objectsToDisable, objectsToEnable);
}
