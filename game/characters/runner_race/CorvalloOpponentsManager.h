#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "game/characters/runner_race/ThirdPersonController.h"

/// The runners of the race in the order of their places.
class CorvalloOpponentsManager {
public:
    static inline engine::Static<std::vector<engine::Ref<ThirdPersonController>>> PlyersOrderList;
};
