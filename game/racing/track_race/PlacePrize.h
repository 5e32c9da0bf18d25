#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Coins for the place in which the player finishes.
class PlacePrize : public engine::Component {
public:
    std::vector<int> coins;  ///< for the first place, the second and so on

    void OnCreate() override;

private:
    void Pay();
};
