#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"
#include "game/services/bridge/DebugController.h"

/// The panel with a toggle for each debug switch. Remote configuration decides whether it shows.
class DebugEnabler : public engine::Component {
public:
    static constexpr const char* DebugParameterKey = "_GAME_DEBUG";

    engine::Ref<engine::SceneObject> debugPanel;
    std::vector<engine::Ref<engine::Toggle>> debugToggles;  ///< by DebugValueType

    void SetDebugValue(DebugValueType valueType, bool value) { DebugController::SetDebugValue(valueType, value); }
    void AddCoins() { AddCoins(10000); }
    void AddCoins(int amount);

    void OnStart() override;
    void OnDestroy() override;

private:
    void FollowToggle(DebugValueType valueType);
    void Refresh();
};
