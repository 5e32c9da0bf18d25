/*
 * Remembers in the settings whether a chest has been opened, and has the wallet count and pay it.
 * OnStart registers the chest with its stored state and hides an opened one; OpenChest does its
 * work once.
 */
#include "game/delivery/wallet/TrainChest.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

void TrainChest::OnStart() {
    isOpen = SettingsStore::GetInt(GetPrefsKey()) == 1;
    if (!chestAnimation) chestAnimation = Get<ClipPlayer>();
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->RegisterChest(isOpen);
    if (isOpen) Host()->SetActive(false);
}

std::string TrainChest::GetPrefsKey() const {
    const auto* game = TrainGameManager::Instance();
    const int level = game ? game->currentLevelIndex() : 0, pass = game ? game->currentLoopLevelIndex() : 0;
    // Level and pass are part of the key, so a new pass finds the chest closed. Chests of one
    // level need different object names, or they would share one state.
    return "ch_" + ObjectName() + "_" + std::to_string(level) + "_" + std::to_string(pass);
}

void TrainChest::OpenChest() {
    if (isOpen) return;
    isOpen = true;
    PlaySfx(SfxClipType::gear6);  // the lid
    if (chestAnimation) chestAnimation->Play("Anim");
    // The 1 is the delay in seconds, not an amount.
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddChestCoins(1);
    SettingsStore::SetInt(GetPrefsKey(), 1);
    SettingsStore::Save();
}

DESCRIBE(TrainChest, Component) {
    FIELDS(chestAnimation);
}
