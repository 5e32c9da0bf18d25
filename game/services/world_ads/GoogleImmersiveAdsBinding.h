#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Ads on objects of the levels.
class GoogleImmersiveAdsBinding : public Utils::SceneSingleton<GoogleImmersiveAdsBinding> {
public:
    static void OnSetBoardsInteractionsEventInvoke(bool state) { (void)state; }

    void SetInteractions(bool state, bool fromGameplay) { (void)state, (void)fromGameplay; }
};
