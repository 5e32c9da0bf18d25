#pragma once
#include "engine/scene/Component.h"

/// Does nothing; scenes may carry it.
class TimeDebug : public engine::Component {};
