/*
 * Adapts canvas parts to the screen or to their content. AspectObject rescales whenever the screen
 * size changes, ImageRectClamp limits a rectangle once after its start, and
 * EnableContentSizeFitterOnCreation toggles layout components and a title when it is enabled. The
 * first two share Aspect, which is below 1 in portrait.
 */
#include "game/core/ui/ScreenFit.h"

#include "engine/device/Device.h"
#include "engine/ui/FitSize.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/UiRect.h"

using namespace engine;

namespace {
/// Width by height.
float Aspect() {
    return Device::facts.screenSize.x / Device::facts.screenSize.y;
}
}  // namespace

void AspectObject::OnUpdate() {
    if (lastScreen == Device::facts.screenSize) return;
    lastScreen = Device::facts.screenSize;
    // With the default limits of 0 and 1, a 1080 by 1920 screen scales by 0.5625 and any landscape
    // screen by 1.
    Host()->SetLocalScale(scaleMultiplier * std::max(minScale, std::min(Aspect(), maxScale)));
}

DESCRIBE(AspectObject, Component) {
    FIELDS(scaleMultiplier, minScale, maxScale);
}

void ImageRectClamp::OnStart() {
    isStarted = true;
    ClampRect();
}

void ImageRectClamp::OnEnable() {
    if (isStarted) ClampRect();
}

void ImageRectClamp::TestClamp() {
    isClamped = false;
    ClampRect();
}

void ImageRectClamp::ClampRect() {
    // Marked as done even if this screen is exempt, so only TestClamp, which clears the mark,
    // makes it look again.
    if (std::exchange(isClamped, true) || !IsForThisScreen()) return;
    UiRect* rect = UiRect::Of(Host());
    const Vector2 size = rect->Size();
    const Vector2 fitting{std::min(std::max(size.x, minSize.x), maxSize.x),
                          std::min(std::max(size.y, minSize.y), maxSize.y)};
    if (fitting == size) return;
    if (!setSizeWithCurrentAnchors) rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect->SetSize(fitting);
}

bool ImageRectClamp::IsForThisScreen() const {
    // An aspect equal to the trigger passes both tests, and with neither flag set every screen
    // passes. At a trigger of 0.67, an aspect of 0.5625 fails onlyWhenAspectBigger.
    return !(onlyWhenAspectBigger && Aspect() < aspectTrigger) && !(onlyWhenAspectLower && Aspect() > aspectTrigger);
}

DESCRIBE(ImageRectClamp, Component) {
    FIELDS(setSizeWithCurrentAnchors, minSize, maxSize, onlyWhenAspectBigger, onlyWhenAspectLower, aspectTrigger);
    OPERATIONS(ClampRect, TestClamp);
    NEEDS(UiRect);
}

void EnableContentSizeFitterOnCreation::OnCreate() {
    SetLayout(true);
}

void EnableContentSizeFitterOnCreation::OnEnable() {
    if (refreshOnEnable) StartRoutine(Refresh());
    if (titleObject) ShowTitle();
}

// The components stay off for a frame, so that switching them on again makes a real change.
Routine EnableContentSizeFitterOnCreation::Refresh() {
    SetLayout(false);
    co_await NextFrame();
    SetLayout(true);
}

void EnableContentSizeFitterOnCreation::SetLayout(bool on) const {
    if (auto* fit = Get<FitSize>()) fit->SetEnabled(on);
    if (auto* list = Get<ListLayout>()) list->SetEnabled(on);
}

void EnableContentSizeFitterOnCreation::ShowTitle() const {
    // The title is among its parent's children, so it has to be left out of the count or it would
    // keep itself visible.
    const auto neighbours = titleObject->Parent()->Children();
    titleObject->SetActive(std::ranges::any_of(neighbours, [&](const SceneObject* neighbour) {
        return neighbour != titleObject && neighbour->IsActiveSelf();
    }));
}

DESCRIBE(EnableContentSizeFitterOnCreation, Component) {
    FIELDS(refreshOnEnable, titleObject);
    FORMERLY("EnableContentSizeFitterOnAwake");
}
