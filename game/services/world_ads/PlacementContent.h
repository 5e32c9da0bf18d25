#pragma once
#include "engine/physics/Collider.h"
#include "game/services/world_ads/GoogleImmersiveAdsPlacementAspectRatio.h"

/// How a collider fits one shape of ads.
struct GoogleImmersiveAdsPlacementCollider {
    engine::Ref<engine::BoxCollider> coll;
    bool useCenter = false;
    engine::Vector3 center;
    bool useSize = true;
    engine::Vector3 size{1, 1, 1};

    void SetCollider() const;
};

/// How an object fits one shape of ads.
struct GoogleImmersiveAdsPlacementTransform {
    engine::Ref<engine::SceneObject> trans;
    bool useLocPos = false;
    engine::Vector3 locPos;
    bool useLocScale = true;
    engine::Vector3 locScale{1, 1, 1};

    void SetTrans() const;
};

/// What stands around ads of one shape.
struct PlacementContent {
    bool useAsDefault = false;  ///< also for shapes that none is made for
    GoogleImmersiveAdsPlacementAspectRatio placementAspectRatio;
    std::vector<engine::Ref<engine::SceneObject>> content;
    std::vector<GoogleImmersiveAdsPlacementCollider> colliders;
    std::vector<GoogleImmersiveAdsPlacementTransform> transforms;
    int currentState = -1;  ///< -1 = not applied yet

    bool Fits(float aspectRatio) const;
    void SetState(bool state);
    /// Shows the first one that fits, else the first default one, and none of the others.
    static void Choose(std::vector<PlacementContent>& contents, float aspectRatio);
};
