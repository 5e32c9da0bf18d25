#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/level/Refs.h"

class AnimatedObject;
class CarType;
namespace engine {
class ParticleSystem;
class Text3D;
}  // namespace engine

/// Pays for perfect swaps and for the end of the match race. Each amount counts up over the player's vehicle.
class CoinsPerfect : public engine::Component {
public:
    engine::Ref<engine::SceneObject> coinsContent;  ///< carries all below
    engine::Vector3 coinsContentShift;              ///< from the vehicle, metres
    Refs<engine::Text3D> texts;
    Refs<AnimatedObject> anims;
    Refs<engine::ParticleSystem> particles;

    int coinsForVictory = 500;          ///< also after a defeat
    int coinsForVictoryPerLevel = 150;  ///< more for each level won before
    std::vector<int> coinsPerPerfect;   ///< by number of perfect swaps in a row; the last one holds for all beyond

    void OnStart() override;
    void OnUpdate() override;

private:
    void CarTypeChanged(CarType* newCar, bool itsPerfect, int perfectCount);
    void LevelEnded(CarType* player, CarType* opponent, bool itsVictory, int currentLevel);
    int CoinsForPerfect() const;
    void ShowCoinsAnim(CarType* rewardedCar, int coins);
    engine::Routine CoinsTextAnim(int coins);
    void FollowCar();
    void Write(const std::string& text);

    engine::Ref<CarType> carType;
    int independentPerfectCount = 0;
};
