/*
 * Shows the race as markers between two end points and as a fill for the player, with the
 * opponents' markers made in OnStart.
 */
#include "game/characters/runner_race/CorvalloProgressBar.h"

#include "engine/ui/UiImage.h"
#include "game/characters/runner_race/CorvalloManager.h"

using namespace engine;

void CorvalloProgressBar::OnStart() {
    SceneObject* marker = opponentsParent->Child(0);
    // The scene's own marker serves the first opponent; the others get copies of it.
    for (int i = 0; i < CorvalloManager::MAX_OPPONENT_COUNT; ++i)
        opponentsPoints.emplace_back(i == 0 ? marker : Copy(marker, opponentsParent));
    SetFillAmount(0);
}

Vector3 CorvalloProgressBar::PlaceAt(float share) const {
    // A share of 0.25 lies a quarter of the way from start to finish.
    return Lerp(startPoint->Position(), finishPoint->Position(), share);
}

void CorvalloProgressBar::SetFillAmount(float amount) {
    fillImage->fill = Clamp01(amount);
    playerPoint->SetPosition(PlaceAt(amount));
}

void CorvalloProgressBar::SetOpponentFillAmount(int opponentIndex, float amount) {
    // Until OnStart has filled the list, each index is refused here.
    if (opponentIndex < 0 || opponentIndex >= int(opponentsPoints.size()))
        return Log::Error("Invalid opponent index: " + std::to_string(opponentIndex));
    SceneObject& marker = *opponentsPoints[opponentIndex];
    marker.SetActive(true);  // hidden until its runner is heard of
    marker.SetPosition(PlaceAt(amount));
}

DESCRIBE(CorvalloProgressBar, Component) {
    FIELDS(fillImage, startPoint, finishPoint, opponentsParent, playerPoint);
}
