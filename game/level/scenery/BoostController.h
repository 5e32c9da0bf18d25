#pragma once
#include "engine/scene/Component.h"

/// Marks an object that has to do with the boost.
class BoostController : public engine::Component {};
