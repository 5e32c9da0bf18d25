#pragma once
#include "game/services/world_ads/GoogleImmersiveAdsPlacement.h"

class GadsmeCrossPromoObject;

/// An ad on an object of a level, or one of the maker's apps for want of it.
class GoogleImmersiveAdsObject : public GoogleImmersiveAdsPlacement {
public:
    engine::Ref<GadsmeCrossPromoObject> crossPromoObject;  ///< optional
    engine::Ref<engine::Material> adMaterial;              ///< none: the ad's own
    engine::Ref<engine::Collider> immersivePlacementCollider;

    bool CanEnableCrossPromo() const { return !isGoogleImmersiveAdsEnabled || !isShowing; }
    /// A tap on the maker's app.
    void CrossPromoClicked();
    void DisablePlacementCollider();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Initialize(bool enabled);
    void SetInteraction(bool state);
    void SetBoardIntercationCollider(bool shown) { content->SetActive(shown); }
    void LeaveInteractions();

    engine::ImmersiveKind Kind() const override { return engine::ImmersiveKind::Display3D; }
    void UpdateCrossPromo() override;
    void Place(engine::ImmersiveAd& ad) const override;
};
