#pragma once
#include <vector>

#include "game/racing/track_race/OpponentGameplayAnimController.h"

/// How good the rivals of a road are, and how close they stay. Each of them has a time of its own for the road, which
/// neither the player's purchases nor his driving change, and comes in at that time. Until the last part of the race
/// the way between them and the player is shorter than it would be, so that nobody races alone. Whom the player knocks
/// off the road comes back behind him. Stands on the rivals' object.
class RivalPace : public engine::Component {
public:
    float level = 0;          ///< upgrades of all rivals on this road
    float everyRound = 4.7f;  ///< more of them each time that all roads were won
    float together = 15;      ///< metres; where they would be farther apart, most of the rest is left out
    float company = 0;        ///< metres, the same for the slowest one to the end; 0: none keeps him company there
    float sight = 0;          ///< metres, the same for the best one; 0: it waits for nobody there
    float swing = 6;          ///< metres that they come nearer to the player now and then, at most beside him
    float attack = 0;  ///< metres that the best one behind comes past the player at each swing; 0: it stays behind
    float quickness = 0.5f;  ///< of the missing metres in a second
    float effort = 0.3f;     ///< of their speed, at most
    float hidden = 0;        ///< metres behind the player from which on the camera shows nothing of it; it stays there
    float passing = 4;       ///< metres in a second that they gain on the player while they come past
    float respite = 3;       ///< seconds that they stay behind after the player has passed them
    float room = 2.4f;       ///< metres that they leave beside the player; 0: they don't look
    float watch = 18;        ///< metres ahead of the player from which on they look
    float nimble = 6;        ///< metres in a second to the side; whoever steers faster still hits them
    float comesBack = 0;     ///< seconds after it was knocked off the road; 0: never

    void OnStart() override;
    void OnUpdate() override;

private:
    struct Rival {
        engine::Ref<OpponentGameplayAnimController> racer;
        int waves;                                         ///< of its swing until halfway
        float level;                                       ///< its own
        float gap = 0;                                     ///< metres ahead of the player
        float lead = 0;                                    ///< the same if it drove for itself
        bool isOff = false;                                ///< has started
        bool hasStarted = false;                           ///< the player is up to speed
        float waits = 0;                                   ///< seconds that it still stays behind
        float gone = 0;                                    ///< seconds since it was knocked off the road
        engine::Ref<engine::SceneObject> spare = nullptr;  ///< its vehicle anew, hidden
    };

    void Prepare();
    void Fight();
    void PassBeside(const GameplayAnimController& race) const;
    int Gone() const;
    float Apart(const Rival& rival) const;
    void AwaitReturn(Rival& rival, const GameplayAnimController& race) const;
    void Drive(Rival& rival, const GameplayAnimController& race) const;
    void GiveWay(const Rival& rival, const GameplayAnimController& race) const;

    std::vector<Rival> rivals;
};
