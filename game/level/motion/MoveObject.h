#pragma once
#include "engine/scene/Component.h"

/// Moves its object along a direction or to a point, in a run, and can be slowed to a stop.
class MoveObject : public engine::Component {
public:
    bool forceDontWaitingForGameplay = false;  ///< moves whether there is a run or not
    bool useEndPos = false;
    engine::Vector3 endPosVector;  ///< in the world
    engine::Vector3 moveVector;    ///< no frame goes further than its length
    float speed = 1;               ///< metres per second
    bool moveOnlyInGameplay = false;
    bool moveOnTouchUp = false;  ///< with it: from the release of the screen on
    bool moveOnTrigger = false;  ///< from when the vehicle comes in
    bool moveOnPlay = false;     ///< from the call of `Play`

    engine::Vector3 currentPos;
    bool waitingForGameplay = false;
    bool stopping = false;
    float stoppingFactor = 0;

    void Play() { moveOnPlay = false; }
    void Stop(float factor);

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool IsWaiting();
    void Move();
    void SlowDown();
};
