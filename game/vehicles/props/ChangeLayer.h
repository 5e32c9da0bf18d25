#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Puts its object into another layer after a while.
class ChangeLayer : public engine::Component {
public:
    std::string newLayer;
    bool unparent = false;  ///< and to the root of the scene
    float delay = 0;        ///< seconds

    void OnStart() override { StartRoutine(Change()); }

private:
    engine::Routine Change();
};
