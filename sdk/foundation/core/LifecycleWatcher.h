#pragma once
#include "engine/scene/Component.h"

namespace Quorvane {

/// Tells others what happens to its object.
class LifecycleWatcher : public engine::Component {
public:
    engine::Event<> Destroyed, Enabled, Disabled;

    void OnDestroy() override { Destroyed.Raise(); }
    void OnEnable() override { Enabled.Raise(); }
    void OnDisable() override { Disabled.Raise(); }
};

}  // namespace Quorvane
