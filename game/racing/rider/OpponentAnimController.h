#pragma once
#include "game/racing/rider/PlayerAnimController.h"

/// The animations of an opponent on the road.
class OpponentAnimController : public PlayerAnimController {};
