#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"

/// The currency store.
class CoinsStorePanel : public Utils::SceneSingleton<CoinsStorePanel> {
public:
    void ShowStore(CoinsStoreTypeEnum section) { ShowStore(false, section); }
    void ShowStore(bool, CoinsStoreTypeEnum) {}
    int GetAvailableCount() { return 0; }
    void RewardVideoCoinsSucces() {}
    void RewardVideoCoinsFail() {}
    void RewardVideoGemsSucces() {}
    void RewardVideoGemsFail() {}
    /// Down to a whole hundred, from 10,000 on to a whole thousand.
    int RoundRewardValue(int reward) const { return reward - reward % (reward > 9999 ? 1000 : 100); }
};
