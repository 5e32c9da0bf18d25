/*
 * Keeps what the parts of a shutter share: whether a struck one vanishes or falls, when
 * unsupported ones are dropped, and the bar. Support is tested a second after the start, then 0.1
 * seconds after the first strike by the player and once more 3 seconds later. Destroyed parts call
 * back to refresh the bar.
 */
#include "game/level/structures/ShutterPartsConfig.h"

#include "game/level/structures/ShutterPart.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void ShutterPartsConfig::OnStart() {
    UpdateCopletionBar();
    StartRoutine(DetectUnsupportedPartsAfter(1));
}

ShutterPartsConfig::ShutterCollisionState ShutterPartsConfig::CurrentState() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    Body* body = vehicle ? vehicle->rigid : nullptr;
    if (!body) return ShutterCollisionState::enableRigid;
    const Vector3 velocity = body->Velocity();
    // The speed is tested before it is cut. At 10.5 with a limit of 10 the part still vanishes,
    // but level motion drops to 9.45; if the next question finds that, parts fall from then on,
    // however fast the vehicle gets later.
    allowDisable = allowDisable && velocity.Length() > hardDisableMinSpeed;
    if (!allowDisable) return ShutterCollisionState::enableRigid;
    // The vertical speed is kept, so a jump or fall goes on unchanged.
    body->SetVelocity(velocity * Vector3(0.9f, 1, 0.9f));
    return ShutterCollisionState::disableObject;
}

// Support

void ShutterPartsConfig::ReportFirstCollisionWithPlayerIfNeed() {
    if (!waitForFirstCollision) return;
    waitForFirstCollision = false;
    StartRoutine(DetectUnsupportedPartsCor());
}

Routine ShutterPartsConfig::DetectUnsupportedPartsCor() {
    co_await DetectUnsupportedPartsAfter(0.1);
    co_await DetectUnsupportedPartsAfter(3);
}

Routine ShutterPartsConfig::DetectUnsupportedPartsAfter(double seconds) {
    co_await Seconds(seconds);
    DetectUnsupportedParts(false);
}

void ShutterPartsConfig::DetectUnsupportedParts(bool allowActivationConnectedParts) {
    // All are cleared before the first test, because a part with a kept yes answers without
    // looking at what is below it.
    for (ShutterPart* part : sceneShutterParts)
        if (part) part->isSupported = false;
    for (ShutterPart* part : sceneShutterParts)
        if (part && !part->IsSupported()) part->ActivateShutterPart(false, allowActivationConnectedParts);
}

// The bar

float ShutterPartsConfig::GetCompletionFactor() const {
    // No parts count as all standing, which also avoids dividing by zero.
    if (sceneShutterParts.empty()) return 1;
    const auto stands = [](const ShutterPart* part) { return part && !part->IsActivated(); };
    return float(std::ranges::count_if(sceneShutterParts, stands)) / float(sceneShutterParts.size());
}

/// Once a frame; what is destroyed later in the frame shows in the next one.
void ShutterPartsConfig::UpdateCopletionBar() {
    if (lastUpdateCopletionBarFrameCount == Clock::FrameCount()) {
        // The waiting call is replaced, so many parts destroyed in one frame leave a single
        // refresh.
        CancelCalls(&ShutterPartsConfig::UpdateCopletionBar);
        return CallAfter(0, &ShutterPartsConfig::UpdateCopletionBar);
    }
    lastUpdateCopletionBarFrameCount = Clock::FrameCount();
    if (const SceneObject* bar = completionBar ? nullptr : FindObject("CompletionBar"))
        completionBar = bar->Get<UiImage>();
    if (!completionBar) return;
    if (!completionText) completionText = completionBar->Below<Quorvane::UI::Label>();
    const float standing = GetCompletionFactor();
    // The bar shows what stands, the text what is destroyed: 0.75 standing gives a bar three
    // quarters full and "25 %".
    completionBar->fill = standing;
    if (completionText) completionText->SetContent(std::to_string(RoundToInt((1 - standing) * 100)) + " %");
}

DESCRIBE(ShutterPartsConfig, Component) {
    FIELDS(sceneShutterParts, completionBar, completionText, hardDisableMinSpeed);
}
