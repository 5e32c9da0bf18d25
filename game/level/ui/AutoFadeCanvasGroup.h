#pragma once
#include "engine/scene/Component.h"

/// A panel that fades out and switches itself off a while after it has appeared.
class AutoFadeCanvasGroup : public engine::Component {
public:
    float firstDelay = 3, nextDelay = 1;  ///< seconds that it stays, the first time and later
    float fadeDuration = 1;               ///< seconds
    bool useUnscaledTime = true;
    engine::Ref<engine::SceneObject> disableInNextAnim;  ///< only there the first time; optional

    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

private:
    engine::Routine FadeAndDisable(float delay);

    bool hasBeenEnabled = false;
};
