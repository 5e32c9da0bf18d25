/*
 * Applies a progress value to the recorded poses: Animatrix uses its own field, the hand tool the
 * static one shared by the mini-games.
 */
#include "game/characters/doctor/PoseInterpolator.h"

#include "game/characters/doctor/MiniGameBase.h"

using namespace engine;

void Animatrix::Animation(float progress) {
    for (AnimationParams& one : animatedObjects) one.Apply(Clamp01(progress), progress);
}

// Each entry's own curve shapes the progress, so parts can move at different moments.
void DoctorToolAnimation::Animation(float progress) {
    for (AnimationParams& one : animatedObjects) one.Apply(one.GetCurveValue(progress), progress);
}

void DoctorToolAnimation::OnUpdate() {
    Animation(MiniGameBase::Progress);
}

DESCRIBE(PoseInterpolator, Component) {
    FIELDS(animatedObjects);
    OPERATIONS(SaveStartParameters, SaveEndParameters, LoadStartParameters, LoadEndParameters, Clear);
}
DESCRIBE(Animatrix, PoseInterpolator) {
    FIELDS(Progress);
}
DESCRIBE(DoctorToolAnimation, PoseInterpolator) {}
