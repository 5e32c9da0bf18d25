/*
 * Runs one billboard: content stays hidden until GadsmeBinding reports that it is initialized and
 * enabled, then it shows together with an app on offer. Events of the placement update
 * isPlacementEnabled and isPlacementVisible, and CanEnableCrossPromo derives from these two
 * whether the app may stand in for the ad. Apart from that, the object collects the KinematicRigid
 * props under its content and releases them once, on one of two start events, after telling the
 * vehicle about the colliders to ignore.
 */
#include "game/services/world_ads/GadsmeSceneObject.h"

#include "engine/outside/Billboards.h"
#include "engine/physics/Collider.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/level/props/KinematicRigid.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "game/services/world_ads/GadsmeCrossPromoObject.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

void GadsmeSceneObject::OnCreate() {
    for (const auto& panel : guiShowHideWithGadsme) panel->HideImmediately();
    if (!placement) placement = Below<BillboardPlacement>(Inactive::Include);
    // FollowPlacement and the lines up to it dereference the placement, so without one the whole
    // object is switched off and nothing is subscribed.
    if (!placement) return Host()->SetActive(false);
    placement->Host()->layer = GadsmeBinding::GadsmeLayer();
    if (!placementCollider) placementCollider = placement->Get<Collider>();
    if (!content) content = Host();
    // Content and placement must both be set by now, as they are used there without a check.
    FollowPlacement();

    // When the car isn't loaded yet, the same work is done by CarSelected as soon as the event
    // comes.
    if (auto* roster = ignoreCollisionsWithCar ? NewCarCounterManager::Instance() : nullptr) {
        if (roster->IsCarLoaded)
            IgnoreCarCollisions();
        else
            NewCarCounterManager::SelectedCarEvent.Subscribe(this, &GadsmeSceneObject::CarSelected);
    }
    // FollowPlacement may just have switched the content off, so a search among active objects
    // alone would miss the props.
    if (enableRigidWithGameplay || enableRigidWithSlay)
        for (KinematicRigid* prop : content->AllBelow<KinematicRigid>(Inactive::Include))
            kinematicRigids.push_back(prop);
    // With both flags set, the start of gameplay wins and the intro's event is not subscribed.
    if (enableRigidWithGameplay) {
        if (auto* game = GameManager::Instance())
            game->OnGameplayStart.Subscribe(this, &GadsmeSceneObject::GameplayStart);
    } else if (enableRigidWithSlay) {
        AnimationBeginningGame::OnRigidReleased.Subscribe(this, &GadsmeSceneObject::GameplayStartDeleyed);
    }
    for (const auto& animation : startAnimations) animation->Enable();
}

void GadsmeSceneObject::FollowPlacement() {
    content->SetActive(false);
    placement->ContentFailed.Subscribe(this, &GadsmeSceneObject::ContentFailed);
    placement->ContentLoaded.Subscribe(this, &GadsmeSceneObject::ContentLoaded);
    placement->RenderChanged.Subscribe(this, &GadsmeSceneObject::RenderChange);
    GadsmeBinding::IsInitializedEvent.Subscribe(this, &GadsmeSceneObject::GadsmeBindingInitialized);
    // The binding may have been initialized before this billboard was created. Its stored answers
    // are then passed to the handler directly instead of waiting for the event.
    const auto* binding = GadsmeBinding::Instance();
    if (binding && binding->IsInitialized)
        GadsmeBindingInitialized(binding->IsGadsmeEnabled, binding->UseOnlyCP, binding->ForceClicable);
}

void GadsmeSceneObject::GadsmeBindingInitialized(bool isGadsmeEnabled, bool useOnlyCP, bool forceClicable) {
    // No app is offered either in this case, because it is drawn further down.
    if (!isGadsmeEnabled) return content->SetActive(false);
    if (forceClicable) placement->takesTaps = true;
    if (useOnlyCP) {
        // Without these handlers a late event of the placement can't overwrite the zeros set
        // below. Enabled at 0 makes CanEnableCrossPromo true for good, so the app keeps the
        // billboard.
        placement->ContentFailed.Unsubscribe(this, &GadsmeSceneObject::ContentFailed);
        placement->ContentLoaded.Unsubscribe(this, &GadsmeSceneObject::ContentLoaded);
        placement->RenderChanged.Unsubscribe(this, &GadsmeSceneObject::RenderChange);
        placement->SetEnabled(false);
        placement->Host()->SetActive(false);
        isPlacementEnabled = isPlacementVisible = 0;
    }
    RandomizeCrossPromoObject();
    content->SetActive(true);
}

void GadsmeSceneObject::RandomizeCrossPromoObject() {
    auto* binding = GadsmeBinding::Instance();
    // While both states are still -1, CanEnableCrossPromo is true, so the app may fill the
    // billboard until the ad arrives.
    if (crossPromoObject && binding) crossPromoObject->Offer(binding->GetCrossPromoInfo(), CanEnableCrossPromo());
}

void GadsmeSceneObject::ShowCrossPromo() {
    if (crossPromoObject) crossPromoObject->SetEnable(CanEnableCrossPromo());
}

void GadsmeSceneObject::ContentFailed() {
    // The 0 outweighs visibility: even with isPlacementVisible at 1 the app may now show.
    isPlacementEnabled = 0;
    ShowCrossPromo();
    for (const auto& panel : guiShowHideWithGadsme) panel->Hide();
}
void GadsmeSceneObject::ContentLoaded() {
    isPlacementEnabled = 1;
    ShowCrossPromo();
    for (const auto& panel : guiShowHideWithGadsme) panel->Show();
}
void GadsmeSceneObject::RenderChange(bool state) {
    // The bool becomes 0 or 1, which matters to the app only while isPlacementEnabled is -1. For
    // example, -1 and 1 forbid it, -1 and 0 allow it; once the ad has loaded, the app stays off
    // either way.
    isPlacementVisible = state;
    ShowCrossPromo();
    // A placement that stops being drawn doesn't hide the panels; ContentFailed does that.
    if (isPlacementEnabled == 1 || state)
        for (const auto& panel : guiShowHideWithGadsme) panel->Show();
}

void GadsmeSceneObject::IgnoreCarCollisions() {
    auto* roster = ignoreCollisionsWithCar ? NewCarCounterManager::Instance() : nullptr;
    // Both the roster and its car can be missing, and then nothing is changed.
    if (RearWheelDrive* car = roster ? roster->CarScript() : nullptr) car->SetCollisions(true, collidersToIgnore);
}

void GadsmeSceneObject::GameplayStart() {
    // Unsubscribing first makes the release happen once, however often gameplay starts afterwards.
    GameManager::Instance()->OnGameplayStart.Unsubscribe(this, &GadsmeSceneObject::GameplayStart);
    ReleaseProps();
}
void GadsmeSceneObject::GameplayStartDeleyed() {
    AnimationBeginningGame::OnRigidReleased.Unsubscribe(this, &GadsmeSceneObject::GameplayStartDeleyed);
    ReleaseProps();
}
void GadsmeSceneObject::ReleaseProps() {
    // Done again just before the props get loose, so that it applies to the car the roster holds
    // now.
    IgnoreCarCollisions();
    for (const auto& prop : kinematicRigids)
        if (prop) prop->EnableRigid();
}

void GadsmeSceneObject::DisablePlacementCollider() {
    // This also disarms CrossPromoClicked, which requires takesTaps.
    if (placement) placement->takesTaps = false;
    if (placementCollider) placementCollider->SetEnabled(false);
    if (crossPromoObject) crossPromoObject->Host()->SetActive(false);
}

void GadsmeSceneObject::CrossPromoClicked() {
    auto* binding = GadsmeBinding::Instance();
    // The permission is checked again at the moment of the tap, so a tap that comes after the ad
    // has taken over opens nothing.
    if (binding && placement && placement->takesTaps && crossPromoObject && CanEnableCrossPromo())
        binding->CrossPromoClicked(crossPromoObject->DisplayApp());
}

DESCRIBE(GadsmeSceneObject, Component) {
    FIELDS(content, placement, placementCollider, crossPromoObject, enableRigidWithGameplay, enableRigidWithSlay,
           ignoreCollisionsWithCar, collidersToIgnore, guiShowHideWithGadsme, startAnimations);
    OPERATIONS(CrossPromoClicked, DisablePlacementCollider);
}
