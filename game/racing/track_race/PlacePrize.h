#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Coins for the place in which the player finishes, on top of what is missing for the next upgrade: a run that ended
/// early may be topped up by as much, and is never to pay more than a finish.
class PlacePrize : public engine::Component {
public:
    std::vector<int> coins;  ///< for the first place, the second and so on

    void OnCreate() override;

private:
    void Pay();
};
