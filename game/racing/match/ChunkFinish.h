#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class AnimatedObject;
class CarType;

/// The end of the match race's road: the winner rolls out to a platform, the further the more perfect swaps it ended
/// with, past flags that rise.
class ChunkFinish : public Utils::SceneSingleton<ChunkFinish> {
public:
    Refs<engine::SceneObject> platforms;  ///< in order of the road; at least one
    Refs<AnimatedObject> flagAnims;       ///< in order of the road

    void EnableChunk(CarType* carType, int multiplier);
    /// The winner is still well before its platform.
    bool CheckPosition() const;

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<CarType> winner;
    engine::Vector3 targetPos;  ///< of the winner's platform
    size_t currentFlagIndex = 0;
};
