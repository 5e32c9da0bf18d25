#pragma once
#include "engine/scene/Component.h"

/// A runner of the runner race.
class ThirdPersonController : public engine::Component {
public:
    bool opponentAI = false;

    int CurrentPlaceIndex() const { return 0; }  ///< 1 = first, 0 = no place yet
    void OnAnimStop(bool gameWinStatus) { (void)gameWinStatus; }
};
