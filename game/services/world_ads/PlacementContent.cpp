/*
 * Switches what stands around an ad to suit its shape. Choose finds one entry by aspect ratio,
 * turns the others off and then turns that one on. Each entry remembers its state, so choosing the
 * same shape again changes nothing.
 */
#include "game/services/world_ads/PlacementContent.h"

#include <algorithm>

#include "engine/math/Numbers.h"

using namespace engine;

void GoogleImmersiveAdsPlacementCollider::SetCollider() const {
    if (coll && useCenter) coll->centre = center;
    if (coll && useSize) coll->size = size;
}
void GoogleImmersiveAdsPlacementTransform::SetTrans() const {
    if (trans && useLocPos) trans->SetLocalPosition(locPos);
    if (trans && useLocScale) trans->SetLocalScale(locScale);
}

bool PlacementContent::Fits(float aspectRatio) const {
    // Compared with a tolerance, since the ratio comes from a division: 6 by 5 gives about 1.2.
    return Approximately(placementAspectRatio.AspectRatio(), aspectRatio);
}

void PlacementContent::SetState(bool state) {
    // The initial -1 equals neither 0 nor 1, so the first call is applied whatever the objects
    // look like in the scene.
    if (currentState == int(state)) return;
    currentState = state;
    for (const auto& object : content)
        if (object) object->SetActive(state);
    for (const auto& collider : colliders) collider.SetCollider();
    for (const auto& transform : transforms) transform.SetTrans();
}

void PlacementContent::Choose(std::vector<PlacementContent>& contents, float aspectRatio) {
    auto chosen = std::ranges::find_if(contents, [&](const auto& one) { return one.Fits(aspectRatio); });
    // With no fitting and no default entry this stays at the end, and all entries are turned off.
    if (chosen == contents.end()) chosen = std::ranges::find_if(contents, &PlacementContent::useAsDefault);
    // The chosen one has the last word where several set the same object.
    for (auto one = contents.begin(); one != contents.end(); ++one)
        if (one != chosen) one->SetState(false);
    if (chosen != contents.end()) chosen->SetState(true);
}

DESCRIBE(GoogleImmersiveAdsPlacementCollider) {
    FIELDS(coll, useCenter, center, useSize, size);
}
DESCRIBE(GoogleImmersiveAdsPlacementTransform) {
    FIELDS(trans, useLocPos, locPos, useLocScale, locScale);
}
DESCRIBE(PlacementContent) {
    FIELDS(useAsDefault, placementAspectRatio, content, colliders, transforms);
}
