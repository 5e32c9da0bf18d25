#pragma once
#include "engine/math/Curve.h"
#include "engine/render/SpriteRenderer.h"

/// Two recorded poses of a node and its sprite. Only the channels in use count.
struct AnimationParams {
    engine::Ref<engine::SceneObject> transform;
    engine::Ref<engine::SpriteRenderer> spriteRenderer;  ///< none: that of the node

    bool useLocRotation = false, useLocalPosition = false, useScale = false, useAlpha = false;
    engine::Quaternion startLocRotation, endLocRotation;
    engine::Vector3 startLocPosition, endLocPosition;
    engine::Vector3 startScale, endScale;
    float startAlpha = 0, endAlpha = 0;

    bool useAnimCurve = false;  ///< shapes the way of a tool
    engine::Curve animCurve;

    const engine::Ref<engine::SpriteRenderer>& GetSpriteRenderer();
    float Alpha() { return GetSpriteRenderer()->color.a; }
    void SetAlpha(float alpha) { GetSpriteRenderer()->color.a = alpha; }
    float GetCurveValue(float val) const { return useAnimCurve ? animCurve.Evaluate(val) : val; }

    /// A share outside 0..1 leads beyond the poses. The alpha follows the plain progress.
    void Apply(float share, float progress);

    // For scene editing
    void SaveStart() { Save(startLocRotation, startLocPosition, startScale, startAlpha); }
    void SaveEnd() { Save(endLocRotation, endLocPosition, endScale, endAlpha); }
    void LoadStart() { Apply(0, 0); }
    void LoadEnd() { Apply(1, 1); }
    void Clear();

private:
    void Save(engine::Quaternion& rotation, engine::Vector3& position, engine::Vector3& scale, float& alpha);
};
