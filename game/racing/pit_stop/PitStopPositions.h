#pragma once
#include "game/racing/pit_stop/PitStopSpot.h"

class GameplayAnimController;

/// The pit lane: sends every racer that has entered the pit area to a free spot, once. The first one goes to the far
/// end. Opponents who stand behind the player have to wait for the player.
class PitStopPositions : public engine::Component {
public:
    static inline engine::Static<Refs<BaseAnimController>> players;  ///< all racers
    static inline engine::Static<engine::Ref<GameplayAnimController>> gameplayAnim;

    Refs<PitStopSpot> positions;              ///< in the order of the road once created
    bool reprepareWhenAnySlotRelase = false;  ///< reservations are made anew whenever a spot gets free

    /// The last one before the first spot that is used; -1 when there is none.
    int FindEmptySlot() const;
    /// The same, but for reserved ones as well, and as if one spot were not there.
    int FindEmptyAndNotPropablyUsedSlot(int ignoreIndex) const;

    void PreparePitStopWheelsFromEvent(BaseAnimController* racer);
    void PreparePitStopWheels(BaseAnimController& racer);
    void RevertPitStopWheels(BaseAnimController* racer);
    /// The crew of a spot is done.
    void ReleasePitStopSpot(PitStopSpot* spot);
    /// The racer has left.
    void DoneReleasePitStopSpot(PitStopSpot* spot);
    void CheckPitStopsAfterRelease(BaseAnimController* racer);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Reservation {
        engine::Ref<BaseAnimController> racer;  ///< none: free for the next one
        int slot;
    };

    void GameplayStart();
    Reservation* ReservationOf(const BaseAnimController* racer);
    int SpotOf(const BaseAnimController& racer);
    bool HasYetToStop(const BaseAnimController& racer) const;
    void SendToSpot(BaseAnimController& racer, int spot);
    void Release(PitStopSpot& spot);
    void ReleaseWaiting();
    PitStopSpot* PlayersSpot() const;

    int currentEmptySlot = -1;  ///< where the next racer is sent
    std::vector<Reservation> propablyUsedSlotsForWheels;
    Refs<PitStopSpot> waitingSpotsForPlayer;
    Refs<BaseAnimController> firedForPlayers;  ///< have had their stop
};
