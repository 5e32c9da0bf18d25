#pragma once
#include "engine/scene/Component.h"

/// Plays one sound effect of a list.
class SfxPlayHandler : public engine::Component {
public:
    void InvokePlaySfx() {}
};
