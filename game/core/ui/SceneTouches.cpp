/*
 * Gathers small independent components that switch objects on or off, detach an object when
 * gameplay begins, display a radar icon and scroll textures. They share no state; most work from
 * their own lifecycle callbacks, while the radar icon changes only when State is called.
 */
#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/ui/UiText.h"
#include "engine/ui/UiTexture.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AuthoringNotes.h"
#include "game/core/ui/EnableObjectAtStart.h"
#include "game/core/ui/TilingRawImage.h"
#include "game/core/ui/UIRadarTarget.h"
#include "game/core/ui/UnparentAtGameplayStart.h"

using namespace engine;

// atCreation decides whether this or OnStart does the switching; the other one then does nothing.
void EnableObjectAtStart::OnCreate() {
    if (atCreation) SetAllActive(targetObjects, !useAsDisable);
}

void EnableObjectAtStart::OnStart() {
    if (!atCreation) SetAllActive(targetObjects, !useAsDisable);
}

DESCRIBE(EnableObjectAtStart, Component) {
    FIELDS(useAsDisable, atCreation, targetObjects);
}

// Polls until gameplay runs, then disables itself, so the detaching happens once.
void UnparentAtGameplayStart::OnUpdate() {
    if (!GameManager::inGameplay) return;
    Host()->SetParent(nullptr);
    if (auto* volume = Get<Collider>(); volume && setIsTriggerToFalse) volume->isTrigger = false;
    SetEnabled(false);
}

DESCRIBE(UnparentAtGameplayStart, Component) {
    FIELDS(setIsTriggerToFalse);
}

void UIRadarTarget::State(bool active) {
    if (icon->IsActiveSelf() != active) icon->SetActive(active);
    icon->SetLocalScale(active ? scaleUp : MoveToward(icon->LocalScale(), Vector3::Zero, Clock::FrameTime() * 4));
}

DESCRIBE(UIRadarTarget, Component) {
    FIELDS(icon, text, scaleUp);
    OPERATIONS(State);
}

void TilingRawImage::OnStart() {
    image = Get<UiTexture>();
    // Scrolling begins at the offset set in the image and leaves the size of the area alone.
    if (image) area = image->area;
}

void TilingRawImage::OnUpdate() {
    // Wrapping keeps the offset from growing without end: 0.98 plus a step of 0.05 becomes 0.03.
    area.x = Repeat(area.x + tilingSpeed.x * Clock::FrameTime(), 1);
    area.y = Repeat(area.y + tilingSpeed.y * Clock::FrameTime(), 1);
    if (image) image->area = area;
    for (const auto& other : additionalImages)
        if (other) other->area = area;
}

DESCRIBE(TilingRawImage, Component) {
    FIELDS(tilingSpeed, additionalImages);
}

DESCRIBE(Shortcuts, Component) {
    FIELDS(canUseButtonESC);
}
DESCRIBE(DeviceParameters, Component) {
    FIELDS(usePos, newLocalPos, useRot, newLocalRot, useScale, newLocalScale);
}
DESCRIBE(iPhoneNotchMoveinator, Component) {}
