/*
 * Tells the outline effect that something about its object may have changed: on enabling, on
 * disabling, on destruction, and when the renderer's own enabled flag flips.
 */
#include "game/core/effects/OutlineTracker.h"

#include "game/core/effects/UniversalOutlineEffect.h"

using namespace engine;

namespace {

/// On the way out no effect is made anew.
void TellPresentEffect() {
    if (UniversalOutlineEffect::IsInitialized()) UniversalOutlineEffect::Instance()->OnTrackerChanged();
}

}  // namespace

void OutlineTracker::OnEnable() {
    if (!_renderer) {
        _renderer = Get<Renderer>();
        _lastEnabledState = _renderer && _renderer->IsEnabled();
    }
    if (auto* effect = UniversalOutlineEffect::Instance()) effect->OnTrackerChanged();
}

// The flag is compared at each update. Since it can only be on or off, turning the stored state
// round is the same as storing the new one.
void OutlineTracker::OnUpdate() {
    if (!_renderer || _renderer->IsEnabled() == _lastEnabledState) return;
    _lastEnabledState = !_lastEnabledState;
    TellPresentEffect();
}

void OutlineTracker::OnDisable() { TellPresentEffect(); }
void OutlineTracker::OnDestroy() { TellPresentEffect(); }

DESCRIBE(OutlineTracker, Component) {}
