#pragma once
#include <vector>

#include "game/racing/track_race/OpponentGameplayAnimController.h"

/// How good the rivals of a road are, and that they fight. They keep up, in part, with a player who buys upgrades. On
/// the way each of them seeks a place near the player; toward the end they drive as fast as they can. Stands on the
/// rivals' object.
class RivalPace : public engine::Component {
public:
    float level = 0;      ///< upgrades of all rivals on this road, 0..10
    float keepUp = 0.6f;  ///< share of what the player's upgrades give

    // The fight, in metres and shares
    float lead = 26;         ///< the first rival likes to be so far ahead of the player, the last one a third of it
    float reach = 45;        ///< so far from their places they do all they can
    float wait = 0.3f;       ///< of their speed, for a player who is behind
    float chase = 0.16f;     ///< of their speed, when they are behind
    float lastBend = 0.85f;  ///< of the race, where each drives for itself again

    void OnStart() override;
    void OnUpdate() override;

private:
    struct Rival {
        engine::Ref<OpponentGameplayAnimController> racer;
        float level;  ///< its own
    };

    void Prepare() const;
    void Fight() const;

    std::vector<Rival> rivals;
};
