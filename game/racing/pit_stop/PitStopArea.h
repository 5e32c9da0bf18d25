#pragma once
#include "game/level/Refs.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimPositioner.h"

class BaseAnimController;

/// The point of the road where racers enter or leave the pit area. Their speed and the player's steering change there.
class PitStopArea : public GameplayAnimPositioner {
public:
    static inline engine::Static<engine::Event<BaseAnimController*>> OnPreparePitStopWheels;

    bool preparePitSpotWheels = false;  ///< each racer gets its spot as soon as it passes
    bool hideGameplaySlider = false;
    bool itsEndArea = false;
    float distanceToSetTargetValues = 2;  ///< metres driven until a change is complete
    float targetMoveRangeMinMax = 2;      ///< the player's steering, metres to each side; below 0: as at the start
    float targetSpeedMultiplier = 1;      ///< the player's steering
    float pitStopSpeedMultiplier = 1;     ///< the racers

    bool IsPlayerOnPitStopArea() const;

    void OnStart() override;
    void OnPhysicsStep() override;

private:
    void GameplayStart();
    void Pass(BaseAnimController& racer);
    TransformMoveOnInput::Band TargetBand() const;
    engine::Routine LerpByTargetDistance(engine::Ref<BaseAnimController> racer);

    engine::Ref<TransformMoveOnInput> tmoi;
    TransformMoveOnInput::Band defaults{};  ///< at the start of the run
    Refs<BaseAnimController> firedForPlayers;
};
