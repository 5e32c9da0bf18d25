/*
 * Applies one chosen action to a runner that touches a volume. Entry and exit each raise an event
 * and have a flag of their own, which Rests reads together with onlyOnce and the interval to turn
 * further runners away until a delayed call clears it. The side pushes work apart from this: they
 * go on in each physics step while a runner stays inside, whatever the flags say.
 */
#include "game/characters/runner_race/SceneTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "game/characters/runner_race/ThirdPersonController.h"

using namespace engine;

void SceneTrigger::OnCreate() {
    if (action == TriggerAction::Unused) onlyOnce = true;
    if (dontChangeRenderer) return;
    if (auto* renderer = Get<Renderer>()) renderer->SetEnabled(false);
}

void SceneTrigger::OnTriggerEnter(Collider& other) {
    static constexpr double respawnCooldown = 0.5;  // seconds
    auto* runner = other.Above<ThirdPersonController>();
    if (!runner || Rests(triggerEnterActivated)) return;
    triggerEnterActivated = true;
    if (EDITOR_DEBUG) Log::Info(other.ObjectName() + " " + NameOf(action));
    onTriggerEnterEvent.Raise();
    // A runner put back less than half a second ago is not put back again. Respawn also reaches a
    // limp runner, whom the other actions pass over.
    if (action == TriggerAction::Respawn && Clock::Time() - runner->GetLastRespawnTime() < respawnCooldown)
        Log::Info("Trigger zignorowany z powodu cooldownu po respawnie.");
    else if (action == TriggerAction::Respawn || !runner->ragdolled)  // each bone of who lies limp comes in by itself
        Act(*runner);
    if (repeatIntervalTime > 0) CallAfter(repeatIntervalTime, &SceneTrigger::RearmEnter);
}

void SceneTrigger::Act(ThirdPersonController& runner) const {
    switch (action) {
        case TriggerAction::Respawn:
            return runner.Respawn();
        case TriggerAction::SlowDown:
            return runner.EnableSprint(false);
        // Bounce turns its multiplier into a rise of about 7.5 metres times that value: 7.5 here,
        // 9 for the trap and 15 for the largest.
        case TriggerAction::Bounce:
            return runner.Bounce(1, false);
        case TriggerAction::BounceTrap:
            return runner.Bounce(1.2f, false);
        case TriggerAction::BounceMax:
            return runner.Bounce(2, false);
        case TriggerAction::EnableRagdollWithUpForce:
            runner.Bounce(1, false);
            [[fallthrough]];
        case TriggerAction::EnableRagdoll:
            if (runner.ragdollController) runner.ragdollController->Stumble(1);
            return;
        case TriggerAction::AIForceJump:
            if (runner.opponentAI) runner.AIForceJump();
            return;
        case TriggerAction::Nothing:
        case TriggerAction::Unused:
        case TriggerAction::AddForceRight:
        case TriggerAction::AddForceLeft:
            return;
    }
}

void SceneTrigger::OnTriggerStay(Collider& other) {
    if (action != TriggerAction::AddForceRight && action != TriggerAction::AddForceLeft) return;
    const Vector3 side = action == TriggerAction::AddForceRight ? Vector3::Right : Vector3::Left;
    auto* runner = other.Above<ThirdPersonController>();
    // The push is a speed spread over the physics steps: a multiplier of 3 and a step of 0.02
    // seconds shift the runner by 0.06 metres.
    if (runner && !runner->ragdolled) runner->Host()->Move(side * (Clock::StepTime() * multiplier), Space::World);
}

void SceneTrigger::OnTriggerExit(Collider& other) {
    auto* runner = other.Above<ThirdPersonController>();
    if (!runner || Rests(triggerExitActivated)) return;
    triggerExitActivated = true;
    onTriggerExitEvent.Raise();
    // Undoes SlowDown, which thereby lasts from entry to exit; it is done whatever action the
    // trigger has.
    runner->EnableSprint(true);
    if (repeatIntervalTime > 0) CallAfter(repeatIntervalTime, &SceneTrigger::RearmExit);
}

ENUM(SceneTrigger::TriggerAction, Nothing, Respawn, Unused, SlowDown, Bounce, BounceTrap, EnableRagdoll, BounceMax,
     EnableRagdollWithUpForce, AIForceJump, AddForceRight, AddForceLeft);
DESCRIBE(SceneTrigger, Component) {
    FIELDS(action, onlyOnce, repeatIntervalTime, dontChangeRenderer, onTriggerEnterEvent, onTriggerExitEvent,
           multiplier, EDITOR_DEBUG);
}
