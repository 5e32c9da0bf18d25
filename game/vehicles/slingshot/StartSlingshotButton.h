#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class SpriteRenderer;
class Text3D;
}  // namespace engine

/// The hint at the sling, seen while a car waits in it.
class StartSlingshotButton : public engine::Component {
public:
    float targetAlpha = 0;  ///< seen at the start; later where the fade leads

    void EnableButton() { FadeTo(startAlpha); }
    void DisableButton() { FadeTo(0); }
    void SetColor();

    void OnStart() override;
    void OnUpdate() override;

private:
    void FadeTo(float alpha);

    engine::Ref<engine::Text3D> textMesh;
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    float startAlpha = 0;
    engine::Color targetColor = engine::Color::White;
};
