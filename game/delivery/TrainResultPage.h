#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The result page of the delivery game.
class TrainResultPage : public Utils::SceneSingleton<TrainResultPage> {
public:
    void RVSuccess() {}
    void RVCancelOrFail() {}
};
