#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class Body;
class Body2D;
class SpriteRenderer;
class Text3D;
class UiGraphic;
class UiGroup;
class UiRect;
}  // namespace engine
class CarPart;

/// The general tween: curves over one time axis that move, turn, scale, fade, switch or blow up its object.
/// Plays forward or reversed, once or looping, in game time unless told otherwise.
class AnimatedObject : public engine::Component {
public:
    bool delayInitForInstantiateObjects = false;    ///< waits a moment after its first appearance, while its maker
    bool canDelayInitForInstantiateObjects = true;  ///< still places it

    float speed = 1;
    float speedRandEnd = -1;  ///< above 0: the speed is drawn once between the two
    float animDuration = 2;   ///< seconds
    bool useRandomDeltaStartTime = false;
    float deltaStartTime = 0;  ///< seconds into the curves at which it starts
    bool loop = false;
    bool useIndependentTime = false;  ///< real time, while playing forward
    float globalCurveMultiplier = 1;

    bool showOnEnableDisable = false;  ///< plays whenever its object appears
    bool startOnlyWhenNotPlaying = false;
    bool animateWhenDisabled = false;
    bool animateOnlyOnInput = false;  ///< stands still while no finger is down

    // These take the same movement.
    std::vector<engine::Ref<engine::SceneObject>> additionalNodes;
    std::vector<engine::Ref<engine::UiRect>> additionalRects;
    std::vector<engine::Ref<AnimatedObject>> animsToEnableDisable;  ///< chained tweens

    // Added to the position at the start.
    bool usePosition = false, useOppositePosition = false;
    engine::Curve xPositionCurveAdd = engine::Curve::Linear(0, 0, 2, 0);
    engine::Curve yPositionCurveAdd = engine::Curve::Linear(0, 0, 2, 0);
    float positionCurveMultiplier = 1;
    engine::Ref<engine::SceneObject> lastLocalPositionPoint;  ///< both curves end at its local position

    // Degrees added to the rotation at the start.
    bool useRotation = false, useRotateX = false, useRotateY = false, useRotateZ = true;
    bool useOppositeRotation = false;
    bool useRadomAxisRotation = false;  ///< each axis at a phase of its own
    engine::Curve rotationCurveAdd = engine::Curve::Linear(0, 0, 2, 0);
    float rotationCurveMultiplier = 1;
    engine::Vector3 axisRandomizer;  ///< the phases, seconds

    // In place of the scale at the start.
    bool useScale = false, useOppositeScale = false;
    bool useScaleX = true, useScaleY = true, useScaleZ = true;
    engine::Curve scaleCurve = engine::Curve::Linear(0, 0, 2, 1);
    float scaleCurveMultiplier = 1;

    // In place of the rectangle's size.
    bool useSizeDelta = false, useOppositeSizeDelta = false;
    bool useSizeDeltaX = true, useSizeDeltaY = true;
    engine::Curve sizeDeltaCurveX = engine::Curve::Linear(0, 0, 2, 1);
    engine::Curve sizeDeltaCurveY = engine::Curve::Linear(0, 0, 2, 1);
    float sizeDeltaCurveMultiplier = 1;

    bool useAlpha = false, useOppositeAlpha = false;
    engine::Curve alphaCurve = engine::Curve::EaseInOut(0, 0, 2, 1);
    float alphaCurveMultiplier = 1;
    engine::Ref<engine::SceneObject> spriteRenderersParent;  ///< fades the sprites and texts below in place of a group
    bool useCanvasGroup = false;
    engine::Ref<engine::UiGroup> canvasGroup;

    // One of two objects is on, by whether the curve is at least 0.5.
    bool useObjectState = false;
    engine::Ref<engine::SceneObject> stateObject, stateObjectOpposite;
    engine::Curve stateCurve = SwitchCurve();
    std::vector<engine::Ref<engine::UiGraphic>> graphics;  ///< on and off with `stateObject`

    // Throws things away when the curve reaches 0.5.
    bool useExplosionState = false;
    engine::Ref<engine::SceneObject> explosionPositionObject;
    bool explostionAlsoKinematics = true, explostionUnparentObjects = true, explostionSetConvex = false;
    std::vector<engine::Ref<engine::Body2D>> explosionThrowObjects2D;
    std::vector<engine::Ref<engine::Body>> explosionThrowObjects;
    std::vector<engine::Ref<CarPart>> explosionThrowCarParts;
    float explosionForce = 10000, explosionRadius = 10;
    engine::Curve explosionStateCurve = SwitchCurve();

    engine::SceneEvent<> OnAnimationStartEvent, OnAnimationEndEvent;
    engine::SceneEvent<> OnAnimationRevertStartEvent, OnAnimationRevertEndEvent;

    bool isAnimating = false, isReversing = false;

    void Enable() { Enable(false, 0); }
    void Enable(bool revers) { Enable(revers, 0); }
    void Enable(float animTime) { Enable(false, animTime); }
    void EnableRewers() { Enable(true, 0); }
    void EnableRewers(float animTime) { Enable(true, animTime); }
    /// Turned round on the way, it goes on from where it is. Nothing is seen before the next frame.
    void Enable(bool revers, float startAnimTime);
    void Disable() { Disable(false); }
    void Disable(bool setStartPos);
    void SetStartPosition();
    void SetEndPosition();
    /// Applies the pose at that time of the curves.
    void SetAnimation(float t);
    void Init();

    void EnableLoop() { SetLoop(true); }
    void DisableLoop() { SetLoop(false); }
    bool Loop() const { return loop; }
    void SetLoop(bool on);
    void ClampAnimTime();

    float Speed();  ///< as drawn
    void SetSpeed(float value);
    float DeltaStartTime() const { return deltaStartTime; }
    void SetDeltaStartTime(float seconds);
    float AnimDuration() const { return animDuration; }
    void SetAnimDuration(float seconds) { animDuration = seconds; }
    float GlobalCurveMultiplier() const { return globalCurveMultiplier; }
    void SetGlobalCurveMultiplier(float value) { globalCurveMultiplier = value; }
    bool ShowOnEnableDisable() const { return showOnEnableDisable; }
    void SetShowOnEnableDisable(bool on) { showOnEnableDisable = on; }
    bool AnimateWhenDisabled() const { return animateWhenDisabled; }
    void SetAnimateWhenDisabled(bool on) { animateWhenDisabled = on; }
    bool AnimateOnlyOnInput() const { return animateOnlyOnInput; }
    void SetAnimateOnlyOnInput(bool on) { animateOnlyOnInput = on; }
    // Read with the global multiplier, written without.
    float PositionCurveMultiplier() const { return positionCurveMultiplier * globalCurveMultiplier; }
    void SetPositionCurveMultiplier(float value) { positionCurveMultiplier = value; }
    float RotationCurveMultiplier() const { return rotationCurveMultiplier * globalCurveMultiplier; }
    void SetRotationCurveMultiplier(float value) { rotationCurveMultiplier = value; }
    float ScaleCurveMultiplier() const { return scaleCurveMultiplier * globalCurveMultiplier; }
    void SetScaleCurveMultiplier(float value) { scaleCurveMultiplier = value; }
    float SizeDeltaCurveMultiplier() const { return sizeDeltaCurveMultiplier * globalCurveMultiplier; }
    void SetSizeDeltaCurveMultiplier(float value) { sizeDeltaCurveMultiplier = value; }
    float AlphaCurveMultiplier() const { return alphaCurveMultiplier; }
    void SetAlphaCurveMultiplier(float value) { alphaCurveMultiplier = value; }

    // For scene editing.
    void CollectAnimsToEnableDisableFromChilds();
    void CollectObjectStateFromChilds();

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    DESCRIBED;

    /// 0 until the middle of the second, then 1.
    static engine::Curve SwitchCurve() { return engine::Curve::Flat({{0, 0}, {0.5f, 0}, {0.51f, 1}, {2, 1}}); }

    void DrawPhases();
    void FindFaded();
    void FindGraphics();
    void Finish();
    void StopAt(float t);

    void ApplyPosition(float t);
    void ApplyRotation(float t);
    void ApplyScale(float t);
    void ApplySize(float t);
    void MoveFollowers();
    void ApplyAlpha(float t);
    void ApplyObjectState(float t);
    void ApplyExplosion(float t);
    void Explode();

    bool isReady = false;
    engine::Vector3 defaultLocalPosition, defaultLocalRotation, defaultLocalScale;
    engine::Vector2 defaultSizeDelta;
    engine::Ref<engine::UiRect> rect;
    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
    std::vector<engine::Ref<engine::Text3D>> textMeshes;
    float animTime = 0;  ///< seconds into the curves
    int lastObjectState = -1, lastExplosionState = -1;
    bool canRandSpeed = true;
    float randSpeed = 1;
};
