#pragma once
#include "game/racing/rider/PlayerAnimController.h"

/// The animations of an opponent who comes the other way.
class OpponentBackwardsAnimController : public PlayerAnimController {};
