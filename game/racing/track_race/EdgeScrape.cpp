#include "game/racing/track_race/EdgeScrape.h"

#include "engine/core/Clock.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float LossEvery = 0.1f;  ///< seconds: each loss is told to what sounds and leans by the speed

bool EdgeScrape::IsScraping() const {
    const auto* race = Get<GameplayAnimController>();
    if (!race || !race->isPlayingAnim || race->isInPitStopArea || race->isInGameJumpActive || !race->playerObject)
        return false;
    const auto* steering = race->playerObject->Get<TransformMoveOnInput>();
    return steering && !steering->isInCustomArea() &&
           std::abs(race->playerObject->LocalPosition().x) > edge * steering->moveRangeMinMax;
}

void EdgeScrape::OnUpdate() {
    scraped = IsScraping() ? scraped + Clock::FrameTime() : 0;
    if (scraped < LossEvery) return;
    Get<GameplayAnimController>()->SlowDown(loss * scraped);
    scraped = 0;
}

DESCRIBE(EdgeScrape, Component) {
    FIELDS(edge, loss);
}
