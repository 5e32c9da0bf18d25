/*
 * Turns one time on the curves into the visible pose of an object: SetAnimation runs the parts
 * that are switched on, in a fixed order. Position, rotation, scale and size are worked out from
 * the values Init saved, never from the current ones, so repeated poses do not add up. Object
 * state and explosion work on changes instead: they remember which side of 0.5 their curve was on
 * and act when that side changes.
 */
#include "game/core/ui/AnimatedObject.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics2d/Body2D.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Text3D.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiGroup.h"
#include "game/vehicles/damage/CarPart.h"

using namespace engine;

void AnimatedObject::SetAnimation(float t) {
    // A pose may be asked for before the object was ever enabled, and the parts below need the
    // saved start values. Init ends by calling this method, and its ready flag stops the circle.
    Init();
    if (usePosition) ApplyPosition(t);
    if (useRotation) ApplyRotation(t);
    if (useScale) ApplyScale(t);
    if (useSizeDelta) ApplySize(t);
    // Followers copy the finished transform of the host, so this has to come after the four steps
    // above.
    MoveFollowers();
    if (useAlpha) ApplyAlpha(t);
    if (useObjectState) ApplyObjectState(t);
    if (useExplosionState && explosionPositionObject) ApplyExplosion(t);
}

void AnimatedObject::ApplyPosition(float t) {
    Vector3 offset = Vector3(xPositionCurveAdd.Evaluate(t), yPositionCurveAdd.Evaluate(t)) * PositionCurveMultiplier();
    if (useOppositePosition) offset = -offset;
    Host()->SetLocalPosition(defaultLocalPosition + offset);
}

void AnimatedObject::ApplyRotation(float t) {
    const float factor = RotationCurveMultiplier() * (useOppositeRotation ? -1 : 1);
    const bool isUsed[] = {useRotateX, useRotateY, useRotateZ};
    Vector3 angles = defaultLocalRotation;
    for (int axis = 0; axis < 3; ++axis) {
        if (!isUsed[axis]) continue;
        // The phase shifts the axis along the curve and wraps at the end: with a duration of 2, a
        // phase of 1.5 and t at 1, the curve is read at 0.5.
        const float at = useRadomAxisRotation ? Remainder(axisRandomizer[axis] + t, animDuration) : t;
        angles[axis] += rotationCurveAdd.Evaluate(at) * factor;
    }
    Host()->SetLocalAngles(angles);
}

void AnimatedObject::ApplyScale(float t) {
    // The curve replaces the start scale and is not multiplied by it: an object that started at 2
    // stands at 1 where the curve gives 1. Unused axes keep their saved value.
    const float scale = scaleCurve.Evaluate(t) * ScaleCurveMultiplier() * (useOppositeScale ? -1 : 1);
    Host()->SetLocalScale({useScaleX ? scale : defaultLocalScale.x, useScaleY ? scale : defaultLocalScale.y,
                           useScaleZ ? scale : defaultLocalScale.z});
}

void AnimatedObject::ApplySize(float t) {
    const float factor = SizeDeltaCurveMultiplier() * (useOppositeSizeDelta ? -1 : 1);
    // Init turns useSizeDelta off when the host has no rectangle, so rect is used without a check.
    rect->SetExtraSize({useSizeDeltaX ? sizeDeltaCurveX.Evaluate(t) * factor : defaultSizeDelta.x,
                        useSizeDeltaY ? sizeDeltaCurveY.Evaluate(t) * factor : defaultSizeDelta.y});
}

void AnimatedObject::MoveFollowers() {
    for (const auto& node : additionalNodes) {
        if (!node) continue;
        if (usePosition) node->SetLocalPosition(Host()->LocalPosition());
        if (useRotation) node->SetLocalRotation(Host()->LocalRotation());
        if (useScale) node->SetLocalScale(Host()->LocalScale());
    }
    if (useSizeDelta)
        for (const auto& follower : additionalRects)
            if (follower) follower->SetExtraSize(rect->ExtraSize());
}

void AnimatedObject::ApplyAlpha(float t) {
    const float shown = alphaCurve.Evaluate(t);
    // Opposite mirrors the curve before the multiplier: 0.2 becomes 0.8, and a multiplier of 0.5
    // then gives 0.4. The global multiplier has no part in this.
    const float alpha = (useOppositeAlpha ? 1 - shown : shown) * alphaCurveMultiplier;
    if (useCanvasGroup && canvasGroup) canvasGroup->alpha = alpha;
    for (const auto& sprite : spriteRenderers)
        if (sprite) sprite->color.a = alpha;
    for (const auto& text : textMeshes)
        if (text) text->color.a = alpha;
}

void AnimatedObject::ApplyObjectState(float t) {
    const bool on = stateCurve.Evaluate(t) >= 0.5f;
    // The remembered state starts at -1, which equals neither 0 nor 1, so the first pose is
    // applied in any case. Later poses touch the objects only when the curve crosses 0.5.
    if (std::exchange(lastObjectState, on) == int(on)) return;
    if (stateObject) stateObject->SetActive(on);
    if (stateObjectOpposite) stateObjectOpposite->SetActive(!on);
    for (const auto& graphic : graphics)
        if (graphic) graphic->SetEnabled(on);
}

void AnimatedObject::ApplyExplosion(float t) {
    const bool on = explosionStateCurve.Evaluate(t) >= 0.5f;
    // Only a change to on throws. Falling below 0.5 arms it again, so a loop can throw once in
    // each pass. A first pose that is already at 0.5 or more throws at once.
    if (std::exchange(lastExplosionState, on) != int(on) && on) Explode();
}

void AnimatedObject::Explode() {
    const Vector3 centre = explosionPositionObject->Position();
    const auto release = [&](const Component& thrown) {
        if (explostionUnparentObjects) thrown.Host()->SetParent(nullptr);
    };
    for (const auto& body : explosionThrowObjects2D) {
        if (!body) continue;
        // Only kinematic bodies are turned dynamic; a body of another type keeps it.
        if (explostionAlsoKinematics && body->type == Body2D::Type::Kinematic) body->type = Body2D::Type::Dynamic;
        release(*body);
        body->simulated = true;
        const Vector2 position = body->Position();
        // The push grows with distance and ignores explosionRadius: a body 2 units from the centre
        // gets twice the impulse of one at 1 unit.
        body->AddForceAt((position - centre.XY()) * explosionForce, position, ForceMode::Impulse);
    }
    for (const auto& body : explosionThrowObjects) {
        if (!body) continue;
        if (explostionAlsoKinematics) body->kinematic = false;
        release(*body);
        if (explostionSetConvex)
            for (auto* shape : body->AllBelow<MeshCollider>(Inactive::Include)) shape->TryMakeConvex();
        body->AddExplosion(explosionForce, centre, explosionRadius);
    }
    for (const auto& part : explosionThrowCarParts) {
        if (!part) continue;
        // A part that yields no body gets no push but is still released from its parent below.
        if (Body* body = part->EnableAndGetRigid()) body->AddExplosion(explosionForce, centre, explosionRadius);
        release(*part);
    }
}
