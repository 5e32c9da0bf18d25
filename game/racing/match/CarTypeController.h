#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Sprite;
}
enum class CarTypeEnum : int32_t;

struct CarType {
    CarTypeEnum carType{};
};

/// The vehicle types of the match race.
class CarTypeController : public Utils::SceneSingleton<CarTypeController> {
public:
    static inline engine::Static<engine::Event<CarTypeEnum>> CarUnlockedEvent;

    std::vector<CarType> cars;

    int CurrentLevel() const { return 0; }
    engine::Sprite* GetSprite(CarTypeEnum) const { return nullptr; }
    int GetCoinsPrice(CarTypeEnum) const { return -1; }
    bool IsCarUnlocked(CarTypeEnum) const { return false; }
    void UnlockCar(CarTypeEnum) {}
    void UnlockCarByVideo(CarTypeEnum) {}
    void UnlockCarByVideoSuccess() {}
    void CancelUnlockCarByVideo() {}
};
