#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/services/promotion/DisplayAppEnumType.h"

class AnimatedObject;
namespace engine {
class Camera;
class Collider;
}  // namespace engine

/// An object in the world that opens the page of another app of the maker when it is tapped.
class DisplayAppButton : public engine::Component {
public:
    DisplayAppEnumType displayApp = DisplayAppEnumType::NONE;
    bool useRaycast = false;  ///< finds taps by itself, on a physics layer that nobody else uses

    void OnStart() override;
    void OnUpdate() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    static constexpr int Unsearched = -999;
    static int FreeLayer();
    static bool IsBlocked();
    bool TakeOwnLayer();
    void Release();
    void Click();

    static inline engine::Static<int> layerIndex{Unsearched};  ///< -1: none is free

    engine::Ref<engine::Collider> coll;
    engine::Ref<AnimatedObject> anim;
    engine::Ref<engine::Camera> cam3D;
    bool isWasDown = false;
};
