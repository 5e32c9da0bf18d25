#pragma once
#include <string>

#include "engine/scene/SceneEvent.h"

/// Passes what a clip calls on its way on to the scene.
class AnimCustomEvents : public engine::Component {
public:
    engine::SceneEvent<> OnAnimNameEvent, OnAnimEvent1, OnAnimEvent2, OnAnimEvent3, OnAnimEvent4, OnAnimEvent5;
    std::string SendMessageUpwardsMethod;  ///< an operation of the objects from here upward

    void FireAnimNameEvent() { OnAnimNameEvent.Raise(); }
    void FireAnimEvent1() { OnAnimEvent1.Raise(); }
    void FireAnimEvent2() { OnAnimEvent2.Raise(); }
    void FireAnimEvent3() { OnAnimEvent3.Raise(); }
    void FireAnimEvent4() { OnAnimEvent4.Raise(); }
    void FireAnimEvent5() { OnAnimEvent5.Raise(); }
    void SendMessageUpwards();
};
