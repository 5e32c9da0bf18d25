#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The settings panel's switch for vibration.
class VibrationController : public engine::Component {
public:
    static inline engine::Static<bool> vibrationEnabled{false};  ///< off until the first switch has started

    bool vibrateOnChangeState = true;
    engine::Ref<engine::SceneObject> vibrationOnObjs, vibrationOffObjs;

    static bool VibrationEnabled();
    static void SetVibrationEnabled(bool on);

    void OnStart() override;
    void ChangeVibrationEnabled();
    void UpdateButton();
};
