/*
 * Labels a racer on the road with place, nick and flag, and then either scales the label by camera
 * distance or switches it off near the player. Init gathers the references and enables the
 * component only if one of the two is wanted. Scaling takes precedence: with a startScaleDist
 * above 0 the closeness check does not run.
 */
#include "game/racing/track_race/PlaceListIndicatorGame.h"

#include "engine/render/Camera.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

void PlaceListIndicatorGame::Init(BaseAnimController* player) {
    // A playerTrans that is already set is kept; the race only fills an empty one.
    if (const auto* race = GameplayAnimController::Instance(); race && !playerTrans) playerTrans = race->playerParent;
    Init(player->PlayerParams, player->CurrentPlaceIndex());
}

void PlaceListIndicatorGame::Init(const PlayerParamsClass& playerParamsClass, int placeIndex) {
    if (!labelCheckTrans) labelCheckTrans = Host();
    if (placeIndexTitle) placeIndexTitle->SetTextDirectly(std::to_string(placeIndex));
    if (nameTitle) {
        if (Text3D* text = nameTitle->TextMesh()) text->richText = false;  // as typed by the player
        nameTitle->SetTextDirectly(playerParamsClass.nick);
    }
    if (icon) icon->sprite = playerParamsClass.flag;
    scaleChild = Host()->Child(0);
    // Each later factor multiplies this stored scale, so the changes do not pile up from frame to
    // frame.
    if (scaleChild) scaleChildScale = scaleChild->LocalScale();
    const Camera* main = Camera::Main();
    camera = main ? main->Host() : nullptr;
    SetEnabled((disableWhenPlayerIsClose && playerTrans) || startScaleDist > 0);
}

void PlaceListIndicatorGame::OnLateUpdate() {
    // Without a child the closeness check ends too, as the whole component goes off.
    if (!scaleChild) return SetEnabled(false);
    if (startScaleDist > 0) {
        if (!camera) return;
        const float distance = Distance(scaleChild->Position(), camera->Position());
        // From 10 to 50 with factors 0.5 and 1, a distance of 30 gives share 0.5 and factor 0.75:
        // y applies at the start distance, x at the end one.
        const float share = InverseLerp(startScaleDist, endScaleDist, distance);
        scaleChild->SetLocalScale(scaleChildScale * Lerp(minMaxScaleFactor.y, minMaxScaleFactor.x, share));
    } else if (disableWhenPlayerIsClose && playerTrans && labelCheckTrans &&
               Distance(labelCheckTrans->Position(), playerTrans->Position()) <= distanceToDisable) {
        DisableObject();
    }
}

DESCRIBE(PlaceListIndicatorGame, Component) {
    FIELDS(startScaleDist, endScaleDist, minMaxScaleFactor, disableWhenPlayerIsClose, distanceToDisable, playerTrans,
           labelCheckTrans, placeIndexTitle, nameTitle, icon);
    OPERATIONS(DisableObject);
}
