#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"
#include "game/racing/match/PlayerParamsClass.h"

class AnimatedObject;
class CarType;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// Floats over one side's vehicle in the match race with its name, flag and place. Without an opponent who has an
/// identity neither side's label shows.
class PlayerNameLabel : public engine::Component {
public:
    bool itsOpponent = false;
    engine::Ref<engine::SceneObject> content;  ///< the moving part
    engine::Vector3 contentShift;              ///< from the vehicle, canvas units
    Refs<engine::UiText> labels, positionLabels;
    Refs<engine::UiImage> flags;
    Refs<AnimatedObject> anims;

    void OnStart() override;
    void OnUpdate() override;

private:
    void Identify();
    void ShowPosition();
    void FollowCar();
    void CarTypeChanged(CarType* newCar, bool itsPerfect, int perfectCount);
    void LevelStarted(CarType* player, CarType* opponent, const Refs<CarType>& availableCars);
    void LevelEnded(CarType* player, CarType* opponent, bool itsVictory, int currentLevel);

    PlayerParamsClass playerParams;
    engine::Ref<CarType> carType;
    int positionIndex = -1;       ///< place shown
    bool waitForDisable = false;  ///< it is on its way out
};
