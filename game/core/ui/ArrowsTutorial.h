#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiGraphic;
}

/// A hint image that fades in once, stays a while and fades out.
class ArrowsTutorial : public engine::Component {
public:
    void ShowArrowsAnim();

    void OnCreate() override;

private:
    DESCRIBED;

    engine::Routine Play();
    void Fade(float alphaFactor) const;

    engine::Ref<engine::UiGraphic> image;
    engine::Color color;
    bool wasShown = false;
};
