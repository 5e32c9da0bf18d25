#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiText;
}

/// The live-ops entry of the play menu: a countdown while the next variant is locked.
class LiveOpsTimerText : public engine::Component {
public:
    engine::Ref<engine::UiText> timerText;
    std::vector<engine::Ref<engine::SceneObject>> timerContent;   ///< shown while locked
    std::vector<engine::Ref<engine::SceneObject>> normalContent;  ///< shown while open

    void UnlockLiveOps();
    void LockLiveOps(const std::string& timeString);
    void UpdateTime(const std::string& timeString);
    void EnableLiveOps();
    void TryUnlockForVideo();

    void OnCreate() override;
};
