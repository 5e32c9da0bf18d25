/*
 * Shows progress in two ways. SetDistance and SetOpponentDistance take whole distances and update
 * a counter, a bar and sliding marks, skipping values equal to the last one kept.
 * SetPlayerDistance and SetOpponentsDistance take ready shares and move indicators. Both ways
 * place things by interpolating between the two ends of the line. Level marks and opponent
 * indicators are pooled, with the scene's template as first entry and copies made only when more
 * are needed.
 */
#include "game/vehicles/hud/DistanceManager.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/services/bridge/SetTextParameter.h"

using namespace engine;
using Utils::Localizations::SetTextParameter;

void DistanceManager::OnStart() {
    Host()->SetLocalPosition({});
    // The stored distances begin at -1, so these zeros count as a change and do get drawn.
    SetDistance(0, 1);
    SetOpponentDistance(0, 1);
}

void DistanceManager::SetDistance(int distance, int maxDistance) {
    static constexpr EditionSet NeverBelowZero =
        ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::RacingGroup | EditionSet{Edition17, Edition33};
    if (distance == currentDistance) return;
    const bool neverGoesBack = ProjectTypeHelper::Is({Edition29, Edition36});
    // In editions that never go back, 40 followed by 35 keeps the counter at 40.
    currentDistance = neverGoesBack ? std::max(currentDistance, distance) : distance;
    if (counterTxt) {
        if (ProjectTypeHelper::Is(NeverBelowZero)) currentDistance = std::max(currentDistance, 0);
        SetTextParameter::SetValueTxt(counterTxt, currentDistance, "", "");
    }
    // Casting before dividing keeps the fraction: 30 of 120 gives 0.25, where whole numbers would
    // give 0. The share comes from the distance passed in, not from the one kept for the counter.
    if (maxDistance >= 1) ShowShare(float(distance) / float(maxDistance), barImage, middleObjects);
}

void DistanceManager::SetOpponentDistance(int distance, int maxDistance) {
    if (distance == opponentCurrentDistance) return;
    opponentCurrentDistance = distance;
    SetTextParameter::SetValueTxt(opponentCounterTxt, distance, "", "");
    if (maxDistance >= 1) ShowShare(float(distance) / float(maxDistance), opponentBarImage, opponentMiddleObjects);
}

void DistanceManager::ShowShare(float share, UiImage* bar, const Objects& marks) const {
    if (bar) bar->fill = share;
    // The bar needs no line, so it is filled before this check; the marks cannot be placed without
    // both ends.
    if (!startTrans || !endTrans) return;
    for (SceneObject* mark : marks) MoveAlongLine(mark, share);
}

// Changes x alone, so each mark keeps its own height and depth.
void DistanceManager::MoveAlongLine(SceneObject* mark, float share) const {
    if (!mark) return;
    Vector3 place = mark->LocalPosition();
    place.x = PlaceOnLine(share).x;
    mark->SetLocalPosition(place);
}

// Both ends must be set. With ends at x -200 and 200, a share of 0.25 lies at -100.
Vector3 DistanceManager::PlaceOnLine(float share) const {
    return Lerp(startTrans->LocalPosition(), endTrans->LocalPosition(), share);
}

// maxDistance must not be zero, as each entry is divided by it.
void DistanceManager::SetMarkers(const std::vector<float>& markers, float maxDistance) {
    if (!marker) return;
    const Vector3 place = marker->LocalPosition();
    for (size_t i = 0; i < markers.size(); ++i) {
        // Slot 0 is the template itself; further slots get copies beside it under the same parent.
        if (markerList.size() <= i) markerList.push_back(i == 0 ? marker.Get() : Copy(marker, marker->Parent()));
        markerList[i]->SetLocalPosition({PlaceOnLine(markers[i] / maxDistance).x, place.y, place.z});
        markerList[i]->SetActive(true);
    }
    // Marks left over from a longer list are hidden and kept: after 3 marks, a list of 2 hides the
    // third, and a later list of 3 uses it again.
    for (size_t i = markers.size(); i < markerList.size(); ++i) markerList[i]->SetActive(false);
}

// A count below 1 changes nothing, so indicators already shown stay as they are.
void DistanceManager::SetOpponents(int count) {
    if (count < 1 || !opponentIndicator) return;
    const Vector3 place = opponentIndicator->LocalPosition();
    if (opponentIndicatorsTab.empty()) opponentIndicatorsTab = {opponentIndicator};
    for (SceneObject* indicator : opponentIndicatorsTab)
        if (indicator) indicator->SetActive(false);  // of a level before this one
    // Existing indicators are reused: going from 2 to 5 opponents makes three copies, going from 5
    // to 3 makes none and leaves two hidden.
    while (int(opponentIndicatorsTab.size()) < count)
        opponentIndicatorsTab.push_back(Copy(opponentIndicator, opponentIndicator->Parent()));
    for (int i = 0; i < count; ++i) {
        opponentIndicatorsTab[i]->SetLocalPosition(place);
        opponentIndicatorsTab[i]->SetActive(true);
    }
}

void DistanceManager::SetPlayerDistance(float percentage) {
    if (!playerIndicator) return;
    // Takes the whole point on the line, height and depth included, unlike the sliding marks.
    playerIndicator->SetLocalPosition(PlaceOnLine(percentage));
    if (progressImage) progressImage->fill = percentage;
}

void DistanceManager::SetOpponentsDistance(const std::vector<float>& percentages) {
    // The shorter list decides, so shares without an indicator, or indicators without a share, are
    // passed over.
    const size_t count = std::min(percentages.size(), opponentIndicatorsTab.size());
    for (size_t i = 0; i < count; ++i) opponentIndicatorsTab[i]->SetLocalPosition(PlaceOnLine(percentages[i]));
}

DESCRIBE(DistanceManager, engine::Component) {
    FIELDS(startTrans, endTrans, counterTxt, barImage, middleObjects, opponentCounterTxt, opponentBarImage,
           opponentMiddleObjects, marker, progressImage, playerIndicator, opponentIndicator);
}
