#pragma once
#include "engine/animation/ClipPlayer.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

/// The finish area with a place to stop for each racer.
class GameplayEndPositions : public Utils::SceneSingleton<GameplayEndPositions> {
public:
    static inline engine::Static<bool> IsAvailable{false};  ///< the level has one

    Refs<engine::ClipPlayer> endAnimations;    ///< start with the first arrival
    Refs<engine::SceneObject> positionPoints;  ///< put on the ground below them
    bool canPlayersLookAtMetaOnEnd = true;     ///< those who stand there turn back to the finish

    bool CanPlayersLookAtMetaOnEnd() const { return canPlayersLookAtMetaOnEnd; }
    /// Each racer asks once, on arrival.
    engine::Vector3 GetPositionForOpponent(bool itsPlayer);

    void OnCreate() override;
    void OnDestroy() override;

private:
    void PutOnGround(engine::SceneObject& point) const;

    bool itsFirstPosition = true;
    int currentIndex = 0;
    int excessIndex = 0;  ///< arrivals that had to share the first point
};
