/*
 * Runs a light along a row of arrows and flashes them all when the pad throws a vehicle. OnUpdate
 * moves the light on by real time; ArrowsCor does the flash and then enables the component again
 * so that the run resumes.
 */
#include "game/vehicles/triggers/SpeedArrowsTrigger.h"

using namespace engine;

void SpeedArrowsTrigger::OnStart() {
    for (Renderer* arrow : AllBelow<Renderer>()) renderers.emplace_back(arrow);
    PrepareMaterials(renderers);
    nextAnimStepTime = Clock::RealTime() + animStepInterval;
}

void SpeedArrowsTrigger::OnUpdate() {
    if (Clock::RealTime() > nextAnimStepTime) NextAnimStep();
}

void SpeedArrowsTrigger::NextAnimStep() {
    // Counted from now, so a long frame leads to one step and not to a burst.
    nextAnimStepTime = Clock::RealTime() + animStepInterval;
    if (renderers.empty()) return;
    Light(renderers[animIndex], false);
    // Goes back to the first arrow after the last; the test above keeps the divisor from being 0.
    animIndex = (animIndex + 1) % renderers.size();
    Light(renderers[animIndex], true);
}

void SpeedArrowsTrigger::OnThrown() {
    StartRoutine(ArrowsCor());
}

Routine SpeedArrowsTrigger::ArrowsCor() {
    LightAll(true);
    co_await Seconds(0.5);
    LightAll(false);
    SetEnabled(true);
}

void SpeedArrowsTrigger::LightAll(bool on) const {
    for (Renderer* arrow : renderers) Light(arrow, on);
}

DESCRIBE(SpeedArrowsTrigger, Component) {
    FIELDS(powerFactor, minVelocityMagnitude, defaultMat, defaultColor, highlightColor, animStepInterval);
}
