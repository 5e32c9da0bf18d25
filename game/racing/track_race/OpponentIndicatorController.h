#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/racing/track_race/BaseAnimController.h"

/// The racers in the order of their places, and their times for a revive.
class OpponentIndicatorController : public engine::Component {
public:
    static inline engine::Static<std::vector<engine::Ref<BaseAnimController>>> PlyersOrderList;

    static void SaveTimeForRevive(float reviveBackTime) { (void)reviveBackTime; }
    static void ResetTimeForRevive() {}
};
