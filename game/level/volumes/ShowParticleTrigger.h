#pragma once
#include "engine/scene/Component.h"

/// Marks the volume near the end of a ramp where its particles play.
class ShowParticleTrigger : public engine::Component {};
