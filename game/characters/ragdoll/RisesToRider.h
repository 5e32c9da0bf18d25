#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// A gate that rises to where the thrown rider will fly, so that he goes through it and not over it.
class RisesToRider : public engine::Component {
public:
    float middle = 3;       ///< metres above its foot, where he goes through it
    float highest = 30;     ///< metres that it rises
    float sight = 2.5f;     ///< seconds before he comes
    float fastest = 24;     ///< metres per second
    float callSeconds = 0;  ///< before he comes, but not before he has passed the gate before it; 0: no call
    engine::SceneEvent<> OnComingEvent;

    void OnStart() override;
    void OnPhysicsStep() override;

private:
    bool IsNext(float riderPlace) const;

    float foot = 0;
    bool hasCalled = false;
};
