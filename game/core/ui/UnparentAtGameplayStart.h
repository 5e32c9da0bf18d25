#pragma once
#include "engine/scene/Component.h"

/// Leaves its parent when a run starts.
class UnparentAtGameplayStart : public engine::Component {
public:
    bool setIsTriggerToFalse = true;  ///< its volume becomes solid

    void OnUpdate() override;
};
