#pragma once
#include "engine/scene/Component.h"

/// A zone on the track that tells new players to touch the screen and waits for it.
class MiniTouchTutorial : public engine::Component {
public:
    static constexpr const char* carLayerName = "car2D";

    bool onlyWhenInputHeld = false;
    int showUntilGameAttempts = 1;                     ///< only before so many runs were started
    engine::Ref<engine::SceneObject> tutorialContent;  ///< the hint
    float tutorialTimeScale = 0;                       ///< while it shows; negative: as it was

    void TryShowTutorial();
    void HideTutorial();

    void OnCreate() override;
    void OnUpdate() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnTriggerStay2D(engine::Collider2D& other) override { OnTriggerEnter2D(other); }

private:
    void HandleGameplayStop();

    bool wasShowed = false, waitForInput = false;
    float timeScaleBackup = -1;  ///< negative: unchanged
};
