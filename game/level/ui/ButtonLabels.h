#pragma once
#include "engine/scene/Component.h"

/// Moves an upgrade button's labels between two layouts.
class ButtonLabels : public engine::Component {
public:
    void SetSymmetrical(bool symmetrical) { (void)symmetrical; }
};
