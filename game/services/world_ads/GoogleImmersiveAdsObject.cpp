/*
 * Shows an ad at a place in the 3D scene and an app whenever no ad is showing. It adds collider,
 * layer, material and app to the base class, which fetches the ad and calls back into Place and
 * UpdateCrossPromo. The binding's events start it, switch its taps and show or hide its content.
 */
#include "game/services/world_ads/GoogleImmersiveAdsObject.h"

#include "engine/render/Material.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "game/services/world_ads/GadsmeCrossPromoObject.h"

using namespace engine;

void GoogleImmersiveAdsObject::OnCreate() {
    const bool hasPlace = Prepare();
    // Comes before the early return, so that the app is off even when there is no placement.
    if (crossPromoObject) crossPromoObject->SetEnable(false);
    if (!hasPlace) return;
    immersivePlacementObject->Host()->layer = GadsmeBinding::GadsmeLayer();
    if (!immersivePlacementCollider) immersivePlacementCollider = immersivePlacementObject->Get<Collider>();
    Binding::OnSetInteractionsEvent.Subscribe(this, &GoogleImmersiveAdsObject::SetInteraction);
    Binding::OnSetBoardsInteractionsEvent.Subscribe(this, &GoogleImmersiveAdsObject::SetBoardIntercationCollider);
    Binding::OnInitializeSuccessEvent.Subscribe(this, &GoogleImmersiveAdsObject::Initialize);
    // The binding may have been ready before this object existed, and then its event has already
    // passed.
    if (const auto* binding = Binding::Instance(); binding && Binding::IsInitialized)
        Initialize(binding->IsGoogleImmersiveAdsEnabled);
}

void GoogleImmersiveAdsObject::OnDestroy() {
    GoogleImmersiveAdsPlacement::OnDestroy();
    LeaveInteractions();
}

void GoogleImmersiveAdsObject::LeaveInteractions() {
    Binding::OnSetInteractionsEvent.Unsubscribe(this, &GoogleImmersiveAdsObject::SetInteraction);
    Binding::OnSetBoardsInteractionsEvent.Unsubscribe(this, &GoogleImmersiveAdsObject::SetBoardIntercationCollider);
}

void GoogleImmersiveAdsObject::Initialize(bool enabled) {
    isGoogleImmersiveAdsEnabled = enabled;
    if (!enabled) return content->SetActive(false);
    auto* binding = Binding::Instance();
    // isShowing must be settled by then, as it decides whether the app appears along with the
    // offer.
    if (crossPromoObject && binding) crossPromoObject->Offer(binding->GetCrossPromoInfo(), CanEnableCrossPromo());
    // The first argument skips the check of the shown board; the second lets an ad that is already
    // held or kept be used instead of a new one.
    TryShowAd(true, false);
}

void GoogleImmersiveAdsObject::UpdateCrossPromo() {
    if (crossPromoObject) crossPromoObject->SetEnable(CanEnableCrossPromo());
}

void GoogleImmersiveAdsObject::Place(ImmersiveAd& ad) const {
    const SceneObject& place = *immersivePlacementObject->Host();
    // The width sets a uniform scale, so the ad isn't distorted: a place scaled 2, 1, 1 gives an
    // ad scaled 2, 2, 2.
    const float scale = place.LocalScale().x;
    if (adMaterial) ad.SetMaterial(adMaterial);
    // Local values fit because the base class has put the ad under the same parent as the place.
    ad.Host()->SetLocalPose(place.LocalPosition(), place.LocalRotation());
    ad.Host()->SetLocalScale({scale, scale, scale});
}

void GoogleImmersiveAdsObject::SetInteraction(bool state) {
    if (!immersivePlacementCollider) return;
    immersivePlacementCollider->SetEnabled(state);
    // The pointer helper treats a hit on any other layer as something in front of the ad, so an
    // enabled collider has to be on the ad layer.
    immersivePlacementCollider->Host()->layer = state ? GadsmeBinding::GadsmeLayer() : GadsmeBinding::IgnoreLayer();
}

void GoogleImmersiveAdsObject::DisablePlacementCollider() {
    // Still subscribed, the object would have its collider enabled again by the next interaction
    // event. From here on the boards no longer switch the content either.
    LeaveInteractions();
    SetInteraction(false);
    if (crossPromoObject) crossPromoObject->Host()->SetActive(false);
}

void GoogleImmersiveAdsObject::CrossPromoClicked() {
    auto* binding = Binding::Instance();
    // Taps count only while the app may stand in for the ad; the binding then checks whether taps
    // are allowed at all.
    if (binding && crossPromoObject && CanEnableCrossPromo())
        binding->CrossPromoClicked(crossPromoObject->DisplayApp());
}

DESCRIBE(GoogleImmersiveAdsObject, GoogleImmersiveAdsPlacement) {
    FIELDS(crossPromoObject, adMaterial, immersivePlacementCollider);
    OPERATIONS(CrossPromoClicked, DisablePlacementCollider);
}
