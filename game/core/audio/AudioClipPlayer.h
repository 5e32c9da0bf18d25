#pragma once
#include "engine/scene/Component.h"

/// Plays its own sounds in turn.
class AudioClipPlayer : public engine::Component {
public:
    bool playOnStart = false;

    void PlayRandom() {}
};
