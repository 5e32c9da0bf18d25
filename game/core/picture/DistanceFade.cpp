/*
 * Measures the distance to a target at intervals and turns it into the alpha of the material's
 * colour. `OnUpdate` finds the target and keeps the time, while `Show` writes to the renderer and
 * can switch it off when hardly visible.
 */
#include "game/core/picture/DistanceFade.h"

#include "engine/core/Clock.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

void DistanceFade::OnCreate() {
    maxDistance = std::max(maxDistance, 0.01f);
    // Needs the corrected maximum, so that the near limit never exceeds the far one.
    minDistance = Clamp(minDistance, 0.0f, maxDistance);
    renderer = Get<Renderer>();
    if (!renderer) return;
    _lastRendererEnabled = renderer->IsEnabled();
    const Material* material = renderer->FirstMaterial();
    if (material && material->Has("_Color")) _baseColor = material->GetColor("_Color");
}

void DistanceFade::FollowMainTrain() {
    const auto* game = TrainGameManager::Instance();
    if (game && game->mainTrain && !game->mainTrain->railcars.empty()) {
        const RailcarController* lead = game->mainTrain->railcars.front();
        if (lead) target = lead->trans();
    }
}

void DistanceFade::OnUpdate() {
    if (useMainTrain && !target) FollowMainTrain();  // a purchase puts the train together anew
    if (!target || !renderer) return;
    // Starts at 0, so the first update with a target measures at once.
    _timeToNextUpdate -= Clock::FrameTime();
    if (_timeToNextUpdate > 0) return;
    _timeToNextUpdate = updateInterval;
    currentDistance = Distance(Position(), target->Position());
    // With limits of 300 and 500, a distance of 350 gives 0.75 and 400 gives 0.5.
    Show(1 - InverseLerp(minDistance, maxDistance, currentDistance));
}

void DistanceFade::Show(float alpha) {
    // Skips the write when nothing changed. The starting alpha of -1 lets the first call through,
    // and a renderer switched elsewhere is noticed as well.
    if (Approximately(alpha, _lastAlpha) && renderer->IsEnabled() == _lastRendererEnabled) return;
    _lastAlpha = alpha;
    ShaderValues values = renderer->GetValues();
    values.Set("_Color", _baseColor.WithAlpha(alpha));
    renderer->SetValues(values);
    // At 497 of 300 to 500 the alpha is 0.015, below the default threshold, so the renderer goes
    // off.
    if (disableRendererWhenInvisible) renderer->SetEnabled(alpha > disableThreshold);
    _lastRendererEnabled = renderer->IsEnabled();
}

DESCRIBE(DistanceFade, Component) {
    FIELDS(useMainTrain, target, minDistance, maxDistance, disableRendererWhenInvisible, disableThreshold,
           updateInterval);
}
