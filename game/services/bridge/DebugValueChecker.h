/*
 * Declares a component that follows one debug switch and acts only when DebugController announces
 * a value for it.
 */
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "game/services/bridge/DebugController.h"

namespace VavurIvir::Debug {

/// Shows and hides objects with one debug switch.
class DebugValueChecker : public engine::Component {
public:
    DebugValueType debugValue = DebugValueType::HUD_ENABLED;
    // Set active when the switch is on, inactive when off; empty entries are skipped.
    std::vector<engine::Ref<engine::SceneObject>> objects;
    engine::SceneEvent<> EnableEvent, DisableEvent;

    void OnCreate() override;

private:
    void Apply(DebugValueType valueType, bool value);
};

}  // namespace VavurIvir::Debug
