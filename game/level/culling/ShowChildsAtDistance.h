#pragma once
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

/// Hides all that is seen of an object until the player is near along the track, and fades it in then.
class ShowChildsAtDistance : public engine::Component {
public:
    bool useRagdoll = false;    ///< the rider's body counts, not the vehicle
    float showAtDistanceZ = 0;  ///< metres
    float showSpeed = 0;        ///< shares per second

    void OnStart() override;
    void OnUpdate() override;

private:
    void FindTarget();
    void FadeIn();

    Refs<engine::Renderer> rends;
    engine::Ref<engine::Material> myMat;  ///< of all of them
    engine::Color c0, c1;                 ///< hidden and shown
    float factor = 0;                     ///< on the way between them
    engine::Ref<engine::SceneObject> targetTrans;
    float myPosZ = 0;
    bool show = false;
};
