/*
 * Fills one row of the standings from a track racer or a runner, then decorates it by place and by
 * whether it is the player's. A track row that shows times and belongs to a racer still driving
 * subscribes to the stop event; when that comes, it writes the result, moves up among its sibling
 * rows and renumbers those from itself down. The place flags set by SetPlace must be current
 * before Decorate reads them.
 */
#include "game/racing/track_race/PlaceListIndicator.h"

#include "engine/text/Format.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/OptionalParts.h"
#include "game/racing/RaceTimeText.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

static void Play(const Refs<AnimatedObject>& anims) {
    for (AnimatedObject* anim : anims)
        if (anim) anim->Enable();
}

static void Reset(const Refs<AnimatedObject>& anims) {
    for (AnimatedObject* anim : anims)
        if (anim) anim->SetStartPosition();
}

void PlaceListIndicator::Init(BaseAnimController* player) {
    Identify(player->PlayerParams, player->CurrentPlaceIndex());
    WriteResult(*player);
    itsPlayer = player->itsPlayer();
    Decorate();
    if (itsPlayer) OnPlayerSetEvent.Raise();
}

void PlaceListIndicator::Init(ThirdPersonController* player) {
    Identify(player->playerParams, player->CurrentPlaceIndex());
    // Nothing is subscribed here, so a runner still under way keeps the dots until the row is
    // written again.
    Write(distanceTitle, player->finishTime > 0 ? RaceTimeText(player->finishTime) : "...");
    itsPlayer = !player->opponentAI;
    Decorate();
}

void PlaceListIndicator::Identify(const PlayerParamsClass& identity, int place) {
    SetPlace(place);
    if (nameTitle) nameTitle->richText = false;  // as typed by the player
    Write(nameTitle, identity.nick);
    if (icon) icon->sprite = identity.flag;
}

void PlaceListIndicator::SetPlace(int place) {
    Write(placeIndexTitle, std::to_string(place));
    itsFirstPlace = place == 1;
    itsSecondPlace = place == 2;
    itsThirdPlace = place == 3;
}

void PlaceListIndicator::WriteResult(BaseAnimController& player) {
    isFinished = player.IsLevelEnd;
    // The order of the cases matters: a destroyed racer gets its X even in distance mode, and only
    // a racer still driving is waited for.
    if (player.IsDestroyed()) {
        Write(distanceTitle, "X");
    } else if (!useTimeInsteadDistance) {
        Write(distanceTitle, ToText(player.CurrentDistance(), "N0") + "m");
    } else if (player.isPlayingAnim) {
        Write(distanceTitle, "...");
        player.OnAnimStopEvent.Subscribe(this, &PlaceListIndicator::OnAnimStop);
    } else {
        SetPlayerFinishTime(&player);
    }
}

void PlaceListIndicator::SetPlayerFinishTime(BaseAnimController* player) {
    Write(distanceTitle, player->IsLevelEnd ? RaceTimeText(player->FinishTime) : "X");
}

void PlaceListIndicator::OnAnimStop(BaseAnimController* player) {
    // Unsubscribing first makes the row react to a single stop.
    player->OnAnimStopEvent.Unsubscribe(this, &PlaceListIndicator::OnAnimStop);
    SetPlayerFinishTime(player);
    if (player->IsLevelEnd) MoveUp();
}

/// Racers still on the road when the page opened may come in in another order: the next one in stands below those with
/// a time.
void PlaceListIndicator::MoveUp() {
    isFinished = true;
    SceneObject* list = Host()->Parent();
    if (!list) return;
    const auto rows = [list] { return list->AllBelow<PlaceListIndicator>(); };
    for (const PlaceListIndicator* row : rows()) {
        // Reaching itself before any unfinished row means it already stands right, and no place
        // changes.
        if (row == this) return;
        // With A finished and B and C still driving, C coming in skips A and takes B's index; the
        // second pass then gives C place 2 and B place 3.
        if (row->isFinished) continue;
        Host()->SetIndex(row->Host()->Index());
        break;
    }
    int place = 0;
    bool isBelow = false;
    // The rows are fetched again because the move has changed their order. Those above this one
    // keep their places and are left alone.
    for (PlaceListIndicator* row : rows()) {
        ++place;
        isBelow |= row == this;
        if (!isBelow) continue;
        row->SetPlace(place);
        row->Decorate();
    }
}

void PlaceListIndicator::Decorate() {
    // Rows are decorated again after a move, so all animations are reset first; a row pushed out
    // of first place would otherwise keep its winner's look.
    Reset(playerAnims);
    Reset(playerFirstPlaceAnims);
    SetAllActive(playerBackgrounds, itsPlayer);
    SetAllActive(opponentBackgrounds, !itsPlayer);
    Reset(firstPlaceAnims);
    SetAllActive(firstPlaceObjects, itsFirstPlace);
    SetAllActive(secondPlaceObjects, itsSecondPlace);
    SetAllActive(thirdPlaceObjects, itsThirdPlace);
    if (itsFirstPlace) Play(firstPlaceAnims);
    if (itsPlayer) Play(playerAnims);
    if (itsPlayer && itsFirstPlace) Play(playerFirstPlaceAnims);
}

DESCRIBE(PlaceListIndicator, Component) {
    FIELDS(placeIndexTitle, nameTitle, distanceTitle, icon, useTimeInsteadDistance);
    FIELDS(firstPlaceObjects, secondPlaceObjects, thirdPlaceObjects, playerBackgrounds, opponentBackgrounds);
    FIELDS(firstPlaceAnims, playerAnims, playerFirstPlaceAnims, OnPlayerSetEvent);
}
