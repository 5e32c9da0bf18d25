#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"

class AnimatedObject;

/// The finish flag of a 2D level: slides up its pole to the car. The higher the car hits it, the more stars it gives.
class FinishFlag2D : public engine::Component {
public:
    using Anims = std::vector<engine::Ref<AnimatedObject>>;

    static inline engine::Static<int> ReachedStars{0};  ///< 0..3, in this run

    float flagFrameSpeed = 1;                                  ///< rounds of the frames per second
    std::vector<engine::Ref<engine::SceneObject>> flagFrames;  ///< of the waving flag; one is shown
    float flagMoveSpeed = 5;
    engine::Ref<engine::SceneObject> flagParent;  ///< what slides along the pole above it
    float minLocalFlagY = 0, maxLocalFlagY = 100;
    engine::Ref<engine::SceneObject> positionStar1, positionStar2, positionStar3;  ///< their heights count
    Anims animsStar1, animsStar2, animsStar3;

    /// Height on the pole: the car's, or that of the highest hit so far.
    float GetLocalTargetY(bool overrideByStarPos) const;
    void OnFlagHittedEvent();
    void OnFlagForceStarsEvent(int reachedStars);

    void OnStart() override;
    void OnUpdate() override;

private:
    int StarsAt(float height) const;
    void Wave();
    void Slide();

    engine::Ref<engine::SceneObject> targetParent;  ///< the car
    bool useMoveAnim = false;
    float timeFactor = 0;  ///< of the wave, 0..1
    bool useStarHitPosition = false;
    float startHitPosition = 0;  ///< the highest hit so far
};
