#pragma once
#include "engine/scene/Component.h"

/// Picks what the waiting screen shows.
class WaitingScreenContentController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> defaultWaitingScreenContent;
    engine::Ref<engine::SceneObject> interstitialWaitingScreenContent;  ///< before an interstitial

    void OnEnable() override;
};
