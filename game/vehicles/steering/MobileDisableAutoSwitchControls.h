#pragma once
#include "engine/scene/Component.h"

/// Marks an object; nothing happens.
class MobileDisableAutoSwitchControls : public engine::Component {};
