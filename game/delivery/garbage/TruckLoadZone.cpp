/*
 * Keeps the load of the truck between zero and its capacity, passes changes on to the counter and
 * pulses a tint while highlighted. Adding is all or nothing, whereas removing and setting clamp
 * the result.
 */
#include "game/delivery/garbage/TruckLoadZone.h"

#include <algorithm>
#include <cmath>

#include "game/delivery/garbage/CarryCounterUI.h"
#include "game/level/DefaultClip.h"

using namespace engine;

void TruckLoadZone::OnCreate() {
    instance = this;  // a new truck is there before the old one has gone
    if (highlightRenderers.empty())
        for (Renderer* renderer : AllBelow<Renderer>(Inactive::Include)) highlightRenderers.push_back(renderer);
    myAnim = Get<ClipPlayer>();
    if (myAnim) {
        myAnim->wrap = WrapMode::Once;
        if (ClipState* clip = DefaultClip(*myAnim)) clip->speed = myAnimSpeed;
    }
    tint.Record(highlightRenderers);
}

void TruckLoadZone::OnDestroy() {
    // Only the registered zone may clear the instance, or an old truck would remove its successor.
    if (instance.Get() == this) instance = nullptr;
}

// Load

void TruckLoadZone::UpdateCounter() const {
    if (counterUI) counterUI->SetValue(currentLoad, maxLoadCapacity);
}

bool TruckLoadZone::TryAddTrash(int amount) {
    if (amount <= 0) return true;
    // With 18 of 20 loaded, an amount of 2 fits and 3 is refused whole.
    if (!CanAcceptTrash(amount)) return false;
    currentLoad += amount;
    UpdateCounter();
    // A running animation is not restarted, so quick throws share one play.
    if (myAnim && !myAnim->IsPlaying()) myAnim->Play();
    return true;
}

void TruckLoadZone::RemoveTrash(int amount) {
    if (amount < 1) return;
    currentLoad = std::max(0, currentLoad - amount);
    UpdateCounter();
}

void TruckLoadZone::SetTruckCapacity(int capacity) {
    // A capacity of 0 would make an empty truck count as full. The load is then clamped again: 20
    // becomes 12 when the capacity drops to 12.
    maxLoadCapacity = std::max(capacity, 1);
    SetCurrentLoad(currentLoad);
}

void TruckLoadZone::SetCurrentLoad(int load) {
    currentLoad = Clamp(load, 0, maxLoadCapacity);
    UpdateCounter();
}

void TruckLoadZone::RegisterCounterUI(CarryCounterUI* counter) {
    counterUI = counter;
    // Shows the current numbers at once instead of at the next change.
    UpdateCounter();
}

// Highlight

void TruckLoadZone::SetHighlighted(bool on) {
    isHighlightActive = on;
    on ? Pulse() : tint.Hide(highlightRenderers);
}

void TruckLoadZone::OnUpdate() {
    if (isHighlightActive) Pulse();
}

void TruckLoadZone::Pulse() const {
    // Brings the sine from -1..1 to 0..1. With the defaults the multiplier runs from 0.1 to 1 and
    // the final alpha from 0.045 to 0.45, about once in 0.63 seconds.
    const float wave = float(std::sin(Clock::Time() * highlightPulseSpeed_) + 1) / 2;
    const float alpha = Lerp(highlightMinAlphaMultiplier_, highlightMaxAlphaMultiplier_, wave);
    tint.Show(highlightRenderers, canLoadTintColor.WithAlpha(canLoadTintColor.a * alpha));
}

DESCRIBE(TruckLoadZone, Component) {
    FIELDS(unloadTargetPoint, interactionRange, maxLoadCapacity, currentLoad, highlightRenderers, canLoadTintColor,
           highlightPulseSpeed_, highlightMinAlphaMultiplier_, highlightMaxAlphaMultiplier_, myAnimSpeed);
}
