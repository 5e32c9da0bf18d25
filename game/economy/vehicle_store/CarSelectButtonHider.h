#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace UI::CarSelect {

/// Hides things while the vehicle store has no card to show.
class CarSelectButtonHider : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> consent;

    void Refresh();

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
};

}  // namespace UI::CarSelect
