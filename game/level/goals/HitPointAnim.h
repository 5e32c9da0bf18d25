#pragma once
#include <string>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
class UiOutline;
class UiRect;
class UiText;
}  // namespace engine

/// A pop-up label that shows a value, drifts up and hides itself. Its users keep it and show it again.
class HitPointAnim : public engine::Component {
public:
    float speed = 4;           ///< share of its life per second of real time
    float translateSpeed = 5;  ///< units that it drifts each frame
    engine::Ref<engine::UiText> txt;
    engine::Ref<engine::UiImage> img;  ///< optional

    /// At a world or an anchored position.
    void Show(engine::Vector2 pos, const std::string& txtVal, bool useTransformPosition, bool forceLocalPosZToMinusOne);
    /// Once more with the same text.
    void Show(engine::Vector2 pos);

    void OnCreate() override { SetUp(); }
    void OnUpdate() override;

private:
    void SetUp();
    void Begin();
    /// 0 = invisible, 1 = as in the scene.
    void Tint(float share);

    bool awaked = false;
    engine::Ref<engine::UiRect> trans;
    engine::Ref<engine::UiOutline> outline;
    engine::Color c1, cb1;  ///< of text and outline
    float factor = 0;       ///< life left
};
