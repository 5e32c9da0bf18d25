#pragma once
#include "engine/render/MeshRenderer.h"

/// Lets a mesh appear and vanish softly. Hidden until it is shown.
class MeshFader : public engine::Component {
public:
    engine::Ref<engine::MeshRenderer> meshRenderer;
    engine::Ref<engine::Material> material;  ///< the faded one
    float fadeDuration = 1;                  ///< seconds

    void ShowFade();
    void HideFade();

    void OnStart() override;

private:
    engine::Routine FadeIn();
    engine::Routine FadeOut();
    engine::Routine Fade(float from, float to);
};
