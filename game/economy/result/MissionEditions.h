#pragma once
#include "game/core/edition/MultiProjectTypeEnum.h"
#include "game/core/edition/ProjectTypeHelper.h"

/// The editions whose levels are missions: won or lost, with their own payout and without waiting for the
/// notifications.
inline constexpr EditionSet MissionEditions = ProjectTypeHelper::RagdollGroup | EditionSet{Edition11, Edition17};
