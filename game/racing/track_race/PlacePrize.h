#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Coins for the place in which the player finishes, on top of the price of the next upgrade: a run that ended early
/// may be topped up by what is missing for it, and is never to pay more than a finish; nor is an earlier race on the
/// road.
class PlacePrize : public engine::Component {
public:
    std::vector<int> coins;  ///< for the first place, the second and so on

    void OnCreate() override;

private:
    void Pay();
};
