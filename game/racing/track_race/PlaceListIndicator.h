#pragma once
#include "engine/scene/Component.h"

/// One row of the standings.
class PlaceListIndicator : public engine::Component {
public:
    void Init(engine::Component* player) { (void)player; }
};
