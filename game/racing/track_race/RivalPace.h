#pragma once
#include <vector>

#include "game/racing/track_race/OpponentGameplayAnimController.h"

/// How good the rivals of a road are. They keep up, in part, with a player who buys upgrades, and stand below its
/// object.
class RivalPace : public engine::Component {
public:
    float level = 0;      ///< upgrades of all rivals on this road, 0..10
    float keepUp = 0.6f;  ///< share of what the player's upgrades give

    void OnStart() override;
    void OnUpdate() override;

private:
    struct Rival {
        engine::Ref<OpponentGameplayAnimController> racer;
        float level;  ///< its own
    };

    std::vector<Rival> rivals;
};
