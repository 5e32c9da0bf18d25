#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Hides its object some seconds after it was shown.
class DisableAfterTime : public engine::Component {
public:
    float disableTime = 3;  ///< seconds of game time

    void OnEnable() override { StartRoutine(DisableObjectAfterTime(), "DisableObjectAfterTime"); }

private:
    engine::Routine DisableObjectAfterTime();
};

/// Hides objects once no camera sees the own one.
class DisableObjectOnInvisible : public engine::Component {
public:
    bool disableYourOwnGameObject = true;
    std::vector<engine::Ref<engine::SceneObject>> objectsToDisable;

    void OnInvisible() override;
};

/// Hides its object until the player has ended a number of runs; always shown while the app is in store review.
class DisableGameObjectAtAttemts : public engine::Component {
public:
    int disableAtAttemptsEnd = -1;  ///< ended runs from which on it shows
    bool reenableAtGameplayStart = false;
    bool ignoreInReview = true;

    void OnStart() override;

private:
    engine::Routine ShowInReview();
    void HandleGameplayStart();
};
