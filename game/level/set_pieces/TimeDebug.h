#pragma once
#include "engine/scene/Component.h"

/// Does nothing: scenes still name it.
class TimeDebug : public engine::Component {};
