#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;
class MultiplierIndicator;
namespace engine {
class UiText;
}

/// The reward multiplier as a train: its wagons break a barrier and fall off the track, and each fallen one lowers it.
class EndScreenTrainAnim : public engine::Component {
public:
    engine::Vector3 animPosition0, animPosition1;  ///< of the train at the start and at the end, local
    engine::Ref<engine::SceneObject> trainParent;  ///< its children are the wagons
    engine::Ref<engine::SceneObject> fallTrigger;  ///< where the track ends
    engine::Ref<engine::SceneObject> barrierParent;
    engine::Ref<engine::SceneObject> barrierTrigger;
    engine::Ref<engine::UiText> multiplierTxt;
    engine::Ref<engine::SceneObject> redSemafor;  ///< shown when the counter stops
    std::vector<engine::Ref<AnimatedObject>> animatedObjectsToStop;

    bool allowLoopSound = true;
    int currentMultiplierIndex = 4;

    /// 0 at the start, 1 at the end.
    void UpdateAnim(float animFactor);
    void Stop();
    void StopSound();

    void OnStart() override;
    void OnUpdate() override;

private:
    /// Something that flies through the picture.
    struct Piece {
        engine::Ref<engine::SceneObject> object;
        engine::Vector3 velocity, spin;  ///< canvas units and degrees per second
        engine::Vector3 currentVelocity, currentSpin;
        bool falling = false;

        void Fly(const engine::Vector3& by, const engine::Vector3& turn) const;
    };
    void LowerMultiplier(int wagon);

    std::vector<Piece> wagons, barrier;
    bool barrierAnim = false;  ///< it has broken
    engine::Ref<MultiplierIndicator> multiplierIndicator;
};
