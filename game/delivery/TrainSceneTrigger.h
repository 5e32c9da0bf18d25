#pragma once
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Collider;
}  // namespace engine

/// Something beside the path that moves when the vehicle comes near.
class TrainSceneTrigger : public engine::Component {
public:
    enum class ActionType : int32_t { none, playAnimation };

    ActionType actionType = ActionType::none;

    engine::Ref<engine::Collider> col;
    engine::Ref<engine::ClipPlayer> myAnim;

    void Activate();
    void OnStart() override;

private:
    void BeReady();
};
