/*
 * Grounds the finish points at creation, then hands them to racers in the order they ask. The
 * first request also starts the end animations. Opponents read IsAvailable to decide whether to
 * keep following their line once stopped.
 */
#include "game/racing/track_race/GameplayEndPositions.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "game/racing/track_race/OpponentIndicatorController.h"

using namespace engine;

void GameplayEndPositions::OnCreate() {
    SceneSingleton::OnCreate();
    IsAvailable = true;
    for (SceneObject* point : positionPoints)
        if (point) PutOnGround(*point);
}

void GameplayEndPositions::OnDestroy() {
    IsAvailable = false;
}

void GameplayEndPositions::PutOnGround(SceneObject& point) const {
    // The ray starts 5 above the point; without a hit the point stays where it was.
    const Vector3 above = point.Position() + point.Up() * 5;
    if (const auto ground =
            Physics::Ray(above, -Host()->Up(), 10, Layers::Mask({"Default", "Ground"}), Triggers::Ignore))
        point.SetPosition(ground->point);
}

Vector3 GameplayEndPositions::GetPositionForOpponent(bool) {
    if (std::exchange(itsFirstPosition, false))
        for (ClipPlayer* animation : endAnimations)
            if (animation) animation->Play();

    const int racers = OpponentIndicatorController::OpponentGameplaysCount + 1, points = int(positionPoints.size());
    int index = 0;
    // With 6 racers and 4 points the indices run 0, 0, 1, 2, 3, 3: two arrivals pass here until 6
    // > 2 + 4 fails.
    if (racers > excessIndex + points) {
        ++excessIndex;
        currentIndex = 1;
    } else {
        index = std::min(currentIndex++, points - 1);  // the last racer shares the last point when there are too few
    }
    // Without a usable point the racer gets this object's own position.
    const SceneObject* point = index >= 0 && index < points ? positionPoints[index].Get() : nullptr;
    return point ? point->Position() : Position();
}

DESCRIBE(GameplayEndPositions, Component) {
    FIELDS(endAnimations, positionPoints, canPlayersLookAtMetaOnEnd);
}
