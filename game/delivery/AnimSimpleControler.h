#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

/// Plays and stops the clips of its object for wired events.
class AnimSimpleControler : public engine::Component {
public:
    bool playAnimOnStart = false;
    bool updateSpeed = false;  ///< plays at `animSpeed`
    bool updateAnimTimeOffset = false;
    float animSpeed = 1;
    float animTimeOffset = 0;  ///< seconds into the clip

    void PlayAnim(const std::string& name);
    void StopAnim();

    void OnStart() override;

private:
    engine::ClipPlayer* Player();

    engine::Ref<engine::ClipPlayer> player;
};
