#pragma once
#include "engine/scene/Component.h"

/// Makes a hero fly stronger or weaker than others; read by the character on the same object.
class HeroParameterBoost : public engine::Component {
public:
    float flyingForceYMul = 1, flyingForceZMul = 1;  ///< up and forward
    float maxUpYvelocityMul = 1;
};
