#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}

/// A coin that flies over the screen, on real time.
class CoinAnim : public engine::Component {
public:
    bool DEBUG = false;

    engine::Ref<engine::UiImage> image;
    engine::Vector3 targetPos;
    engine::Color c0, c1;  ///< arrived and in flight
    float animSpeed = 0;   ///< share of the remaining way per second

    void Init();
    void Hide();
    /// Jumps out of `posStart` to `pos0`; after the delay (seconds) it flies to `pos1` and vanishes.
    void Show(engine::Vector3 posStart, engine::Vector3 pos0, float delay, engine::Vector3 pos1);

    void OnUpdate() override;

private:
    engine::Routine ShowCor(engine::Vector3 posStart, engine::Vector3 pos0, float delay, engine::Vector3 pos1);
};
