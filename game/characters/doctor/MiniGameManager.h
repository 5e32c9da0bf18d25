#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The doctor mini-games between the runs.
class MiniGameManager : public Utils::SceneSingleton<MiniGameManager> {
public:
    void StartMiniGame() {}
    void OpenMinigame() {}
    void PlayMiniGameVideoButton() {}
    bool IsMiniGameUnlocked() const { return false; }
};
