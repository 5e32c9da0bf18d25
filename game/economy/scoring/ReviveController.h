#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Lets the player go on after a failed run.
class ReviveController : public Utils::SceneSingleton<ReviveController> {
public:
    static inline engine::Static<bool> ItsRevive{false};

    void ResetRevive() { ItsRevive = false; }
    bool CanUseRevive() const { return false; }
    void ShowReviewPopup() {}
};
