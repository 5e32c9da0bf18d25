#pragma once
#include "engine/scene/Component.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"

class HitPointAnim;
namespace engine {
class UiText;
}

/// Counts up in a purse on the screen what the wallet gains, and tells the sum beside it.
class PurseCounter : public engine::Component {
public:
    CoinsStoreTypeEnum currency = CoinsStoreTypeEnum::Coins;
    engine::Ref<engine::UiText> count;
    engine::Ref<HitPointAnim> gain;  ///< "+500"; optional
    engine::Vector2 gainPlace;       ///< its anchored position
    // Seconds of real time.
    float delay = 0;  ///< until the first coins arrive
    float duration = 0.5f;

    void OnStart() override;

private:
    /// What came in while the purse was away is told when it comes back at once.
    struct Missed {
        uint32_t from = 0, to = 0;
        double since = -100;  ///< real time
    };

    void Changed(uint32_t before, uint32_t now);
    void Return();
    void Tell(uint32_t from, uint32_t to, uint32_t gained);
    engine::Routine ShowGain(uint32_t gained);
    engine::Routine CountUp(uint32_t from, uint32_t to);

    engine::RoutineHandle counting;
    uint32_t shown = 0;  ///< while it counts
    double paid = -100;  ///< when something was last paid, in seconds of real time
    Missed missed;
};
