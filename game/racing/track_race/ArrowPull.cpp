#include "game/racing/track_race/ArrowPull.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float Passed = -3;    ///< metres ahead: the whole vehicle is over them
static constexpr float Highest = 4;    ///< metres above or below the road; farther ones belong to another part of it
static constexpr float Fading = 0.5f;  ///< metres at the end of its width
static constexpr float Middle = 1;     ///< metres: these arrows lie on no side

void ArrowPull::OnStart() {
    for (SlowDownTrigger* trigger : FindAll<SlowDownTrigger>(Inactive::Include))
        if (trigger->slowDownPercent < 0) arrows.push_back(trigger);
}

/// Metres to the right of the road's middle and ahead; z = 0: none are near.
Vector3 ArrowPull::Next() const {
    const auto* race = Get<GameplayAnimController>();
    const float bend = race->GameplayAngularVelocity.y * ToRadians / std::max(race->GameplayVelocity.Length(), 1.0f);
    Vector3 next;
    for (const SlowDownTrigger* trigger : arrows) {
        if (!trigger || !trigger->IsEnabled() || !trigger->Host()->IsActive()) continue;
        Vector3 place = Host()->PointToLocal(trigger->Position());
        if (place.z < Passed || place.z > (next.z != 0 ? next.z : reach) || std::abs(place.y) > Highest) continue;
        place.x -= bend * place.z * place.z / 2;
        next = place;
    }
    return next;
}

void ArrowPull::OnUpdate() {
    const auto* race = Get<GameplayAnimController>();
    auto* steering = race && race->playerObject ? race->playerObject->Get<TransformMoveOnInput>() : nullptr;
    if (!steering) return;
    float drawn = 0;
    if (race->isPlayingAnim && !race->isInPitStopArea && Input::Pointer().held) {
        const Vector3 next = Next();
        const float aim = steering->Aim(), miss = next.x - aim;
        if (next.z != 0 && (std::abs(next.x) < Middle || next.x * aim > 0))
            drawn = miss * Clamp01((width - std::abs(miss)) / Fading);
    }
    steering->drawnAside = MoveToward(steering->drawnAside, drawn, quickness * Clock::FrameTime());
}

DESCRIBE(ArrowPull, Component) {
    FIELDS(reach, width, quickness);
}
