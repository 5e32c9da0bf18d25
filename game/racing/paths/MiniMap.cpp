/*
 * Gives each racer in the order list a marker, hangs the map on the screen and moves the markers
 * while the race animation runs. The start builds the markers once, so racers that join the list
 * later get none. The static start and stop events switch the component, and with it the physics
 * step that copies positions, on and off.
 */
#include "game/racing/paths/MiniMap.h"

#include "game/core/utils/Extensions.h"
#include "game/racing/paths/MiniMapContainer.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"

using namespace engine;

void MiniMap::OnStart() {
    SetEnabled(false);
    for (const auto& racer : OpponentIndicatorController::PlyersOrderList) AddMarker(racer);
    BaseAnimController::OnAnimStartStaticEvent.Subscribe(this, &MiniMap::AnimStarted);
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &MiniMap::AnimStoped);
    if (!MiniMapContainer::MiniMapParents) return;
    // A level that is tried from the menu comes into the same main scene as the one before it.
    for (MiniMap* old : MiniMapContainer::MiniMapParents->AllBelow<MiniMap>(Inactive::Include)) Destroy(old->Host());
    // The old maps have to be gone before this one moves in, or the search below the parent would
    // find and destroy it too.
    Host()->SetParent(MiniMapContainer::MiniMapParents, Keep::Local);
    Extensions::ResetLocalValues(*Host());
}

void MiniMap::AddMarker(BaseAnimController* racer) {
    const bool itsPlayer = dynamic_cast<GameplayAnimController*>(racer);
    SceneObject* marker = itsPlayer ? playerIndicator.Get() : OpponentMarker();
    // Stored even without a marker, so that the next opponent no longer counts as the first;
    // UpdatePos skips such an entry.
    miniMapPlayers.push_back({marker, racer, itsPlayer});
    if (!marker) return;
    marker->SetLocalPosition({});
    marker->SetActive(true);
    if (!itsPlayer) marker->SetIndex(0);  // drawn beneath the player's
}

SceneObject* MiniMap::OpponentMarker() const {
    // The first opponent takes the original object. With three opponents there are two copies.
    const bool isFirst = std::ranges::all_of(miniMapPlayers, &MiniMapPlayer::itsPlayer);
    return isFirst || !opponentIndicator ? opponentIndicator.Get()
                                         : Copy(opponentIndicator, opponentIndicator->Parent());
}

void MiniMap::OnPhysicsStep() {
    for (MiniMapPlayer& player : miniMapPlayers) player.UpdatePos();
}

void MiniMap::MiniMapPlayer::UpdatePos() {
    if (playerMiniMapObject && playerController)
        playerMiniMapObject->SetLocalPosition(playerController->MiniMapPosition());
}

DESCRIBE(MiniMap, Component) {
    FIELDS(playerIndicator, opponentIndicator);
}
