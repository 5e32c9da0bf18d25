/*
 * Compares the renderer's switch with its last known state on each update and asks the effect for
 * a full scan when it flips, or when the tracker itself comes or goes.
 */
#include "game/core/outline/OutlineTracker.h"

#include "game/core/outline/UniversalOutlineEffect.h"

using namespace engine;

namespace {

void TellEffect() {
    if (auto* effect = UniversalOutlineEffect::Instance()) effect->OnTrackerChanged();
}

/// On the way out no effect is made anew.
void TellPresentEffect() {
    if (UniversalOutlineEffect::IsInitialized()) TellEffect();
}

}  // namespace

void OutlineTracker::OnEnable() {
    if (!_renderer) {
        _renderer = Get<Renderer>();
        // Taken at the first enabling, so the first update reports no change by mistake.
        _lastEnabledState = _renderer && _renderer->IsEnabled();
    }
    TellEffect();
}

void OutlineTracker::OnUpdate() {
    if (!_renderer || _renderer->IsEnabled() == _lastEnabledState) return;
    _lastEnabledState = !_lastEnabledState;
    TellEffect();
}

void OutlineTracker::OnDisable() {
    TellPresentEffect();
}
void OutlineTracker::OnDestroy() {
    TellPresentEffect();
}

DESCRIBE(OutlineTracker, Component) {}
