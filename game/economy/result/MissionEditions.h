#pragma once
#include "game/core/edition/MultiProjectTypeEnum.h"

/// The editions whose levels are missions: won or lost, with their own payout and without waiting for the
/// notifications.
inline constexpr EditionSet MissionEditions{Edition11, Edition17, Edition20, Edition21, Edition23, Edition24,
                                            Edition25, Edition27, Edition28, Edition29, Edition31, Edition34,
                                            Edition36, Edition37, Edition39, Edition44, Edition46, Edition48};
