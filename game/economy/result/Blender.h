#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;
class MultiplierIndicator;
namespace engine {
class ParticleSystem;
}

/// The mixer that runs while the needle swings.
class Blender : public engine::Component {
public:
    using Anims = std::vector<engine::Ref<AnimatedObject>>;

    std::vector<engine::Ref<engine::ParticleSystem>> particles;
    engine::Ref<AnimatedObject> anim;
    engine::Ref<MultiplierIndicator> indicatorScript;
    engine::Ref<engine::SceneObject> multiplierBacklight;  ///< follows the needle
    std::vector<engine::Vector3> backlightPositions2;      ///< local, one for each slot
    engine::Ref<engine::SceneObject> rotateGearTran;
    engine::Vector3 rotateSpeed;  ///< degrees per frame, times the needle's speed
    Anims shreederAnims, animatedDoors;

    bool isMixing = false;

    void Mix();
    void StopMixer();
    engine::Vector3 GetPosition(int index) const;

    void OnCreate() override;
    void OnUpdate() override;

private:
    bool isBacklightAvailable = false;
};
