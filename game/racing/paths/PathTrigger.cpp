/*
 * Finds the progress on another path nearest to a marked place, with one sample per metre. That
 * path's spline must be built first, as an empty one gives 0.
 */
#include "game/racing/paths/PathTrigger.h"

void PathTrigger::CalculateNewProgress() {
    if (racePath && newProgressTransform)
        calculatedProgress = racePath->spline.FindProgress(newProgressTransform->Position(), 1);
}

DESCRIBE(PathTrigger, PathMarker) {
    FIELDS(applyNewPath, racePath, newProgressTransform, calculatedProgress);
    OPERATIONS(CalculateNewProgress);
}
