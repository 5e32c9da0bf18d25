#pragma once
#include "game/racing/paths/PathMarker.h"
#include "game/racing/paths/RacePath.h"

/// Marks where one path leads into another.
class PathTrigger : public PathMarker {
public:
    bool applyNewPath = true;
    engine::Ref<RacePath> racePath;
    engine::Ref<engine::SceneObject> newProgressTransform;  ///< the place on the new path
    float calculatedProgress = 0;                           ///< of that place

    /// For scene editing.
    void CalculateNewProgress();
};
