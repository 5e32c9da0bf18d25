#pragma once
#include "engine/scene/Component.h"

/// Writes the level of the match race into the text on its object.
class MatchRacerLevelTitle : public engine::Component {
public:
    void OnCreate() override;
};
