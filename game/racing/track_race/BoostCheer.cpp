#include "game/racing/track_race/BoostCheer.h"

#include <utility>

#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/SpeedView.h"

using namespace engine;

static constexpr float UnderWay = 0.4f;  ///< share of the usual speed; slower ones are starting

void BoostCheer::OnUpdate() {
    const auto* race = GameplayAnimController::Instance();
    if (!race || !race->isPlayingAnim) {
        if (std::exchange(before, 0) > 0)
            for (AnimatedObject* word : words)
                if (word) word->SetEndPosition();  // the finish has words of its own
        return;
    }
    const float usual = race->gameplayTargetSpeed, last = std::exchange(before, race->gameplayAnimSpeed);
    if (last < UnderWay * usual || before - last < leap * usual) return;
    for (AnimatedObject* word : words)
        if (word) word->Enable();
    if (auto* view = race->Get<SpeedView>()) view->Jolt(jolt);
}

DESCRIBE(BoostCheer, Component) {
    FIELDS(words, leap, jolt);
}
