#pragma once
#include <vector>

#include "game/economy/roster/NewCarCounterManager.h"

class AnimatedObject;
class GuiRectAnim;
class RearWheelDrive;

/// A steering wheel on the screen that shows how far the player has turned the vehicle by dragging.
class SteeringWheel : public engine::Component {
public:
    bool forceShow = false;           ///< also for a vehicle that can't be turned
    bool showOnJump = false;          ///< else at the start of the run
    bool hideOnHit = false;           ///< slides out at the first hit; else it is switched off
    bool dontDisableContent = false;  ///< switched off, it stays visible
    engine::Ref<engine::SceneObject> content;
    engine::Ref<engine::SceneObject> rotTrans;  ///< the part that turns
    float minMaxRot = 90;                       ///< degrees to either side
    bool useRotTrans2 = false;
    engine::Ref<engine::SceneObject> rotTrans2;
    float rotTrans2Multiplier = 0;
    engine::Ref<AnimatedObject> hitLoopAnim;  ///< plays when it is switched off

    void CarSelected(const NewCarCounterManager::CarSettings& carSettings);
    void Show();
    void Hide();
    void Disable();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void StopListening();

    engine::Vector3 targetRot;
    engine::Ref<RearWheelDrive> rearWheelDrive;
    std::vector<engine::Ref<GuiRectAnim>> guiAnims;
};
