/*
 * Moves a node and its sprite between two recorded poses, and records those poses while a scene is
 * edited. Apply and Save go by the same four flags, so a channel that is off is neither written to
 * the node nor recorded from it.
 */
#include "game/characters/doctor/AnimationParams.h"

using namespace engine;

const Ref<SpriteRenderer>& AnimationParams::GetSpriteRenderer() {
    if (!spriteRenderer) spriteRenderer = transform->Get<SpriteRenderer>();
    return spriteRenderer;
}

void AnimationParams::Apply(float share, float progress) {
    if (useLocalPosition) transform->SetLocalPosition(LerpFree(startLocPosition, endLocPosition, share));
    if (useLocRotation) transform->SetLocalRotation(BlendFree(startLocRotation, endLocRotation, share));
    if (useScale) transform->SetLocalScale(LerpFree(startScale, endScale, share));
    // The alpha takes progress instead of share: with share 1.1 and progress 0.9 the node
    // overshoots its end pose while the alpha is nine tenths of the way.
    if (useAlpha) SetAlpha(Lerp(startAlpha, endAlpha, progress));
}

void AnimationParams::Save(Quaternion& rotation, Vector3& position, Vector3& scale, float& alpha) {
    if (useLocRotation) rotation = transform->LocalRotation();
    if (useLocalPosition) position = transform->LocalPosition();
    if (useScale) scale = transform->LocalScale();
    if (useAlpha) alpha = Alpha();
}

// Forgets only the recorded poses. The channel flags, the node, the sprite and the curve stay as
// they are.
void AnimationParams::Clear() {
    startLocRotation = endLocRotation = {};
    startLocPosition = endLocPosition = startScale = endScale = {};
    startAlpha = endAlpha = 0;
}

DESCRIBE(AnimationParams) {
    FIELDS(transform, spriteRenderer, useLocRotation, useLocalPosition, useScale, useAlpha, startLocRotation,
           endLocRotation, startLocPosition, endLocPosition, startScale, endScale, startAlpha, endAlpha, useAnimCurve,
           animCurve);
}
