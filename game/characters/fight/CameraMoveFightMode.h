#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

/// The camera of a fight, in place of the gameplay camera: it frames both fighters, from an intro to the final view.
class CameraMoveFightMode : public Utils::SceneSingleton<CameraMoveFightMode> {
public:
    enum class State : int32_t {
        none,
        startSceneTranslation,
        playMenu,
        startGameplayTranslation,
        gameplay,
        endGameplay
    };

    float speed = 3;  ///< at which it follows; speeds are shares of the way per second

    // Offsets from the fighters over the share of a passage, 0..1
    engine::Curve startSceneTranslationX, startSceneTranslationY, startSceneTranslationZ;
    float startSceneTranslationSpeed = 0;
    engine::Curve startGameplayTranslationX, startGameplayTranslationY, startGameplayTranslationZ;
    float startGameplayTranslationSpeed = 0;

    engine::Vector3 deltaLookAt;                    ///< from the fighters to the point it looks at
    std::vector<BoardManager::Board> waitOnBoards;  ///< it begins after these
    bool freezeAnimation = true;                    ///< it stays at the beginning of the intro

    State state = State::none;

    void SetTarget(engine::SceneObject* node) { targets = {node}; }
    void SetState(State now);
    /// Between the targets.
    engine::Vector3 GetTargetPos() const;
    bool IsWaitingBoard() const;
    /// The rig above the camera begins to circle.
    void EnableFinalCutscene();

    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::Routine SetUp();
    engine::Routine FindTargets();
    bool HasLostTarget() const;
    engine::Vector3 SceneOffset() const;
    engine::Vector3 GameplayOffset() const;
    void PlaceAtStart();

    void FollowState();
    bool EndsPassage(engine::Vector3 (CameraMoveFightMode::*offset)() const);
    void Follow();

    std::vector<engine::Ref<engine::SceneObject>> targets;
    bool isTargetInitialized = false;
    engine::Vector3 targetPos, deltaPos;
    float currentSpeed = 0;
    float cameraAnimationFactor = 0;  ///< of the running passage
};
