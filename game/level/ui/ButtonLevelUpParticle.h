#pragma once
#include "engine/scene/Component.h"

/// The burst on an upgrade button after an upgrade.
class ButtonLevelUpParticle : public engine::Component {
public:
    void Show() {}
};
