/*
 * Hands out pit spots to racers and decides when each may leave. A spot is first reserved, when
 * the area's event asks for its wheels, and then used, once OnUpdate sees the racer reach it.
 * Spots are filled from the far end backwards, so a racer doesn't have to get past one who has
 * stopped. A finished spot reports to ReleasePitStopSpot, which lets it go at once or keeps it
 * waiting for the player; when its release is done, the reservation is dropped and the remaining
 * ones may be dealt out again.
 */
#include "game/racing/pit_stop/PitStopPositions.h"

#include "game/level/RunStart.h"
#include "game/racing/pit_stop/PitStopArea.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"

using namespace engine;

void PitStopPositions::OnCreate() {
    PitStopArea::OnPreparePitStopWheels.Subscribe(this, &PitStopPositions::PreparePitStopWheelsFromEvent);
    // Empty entries have to go first, since the sort and all later searches dereference each spot.
    std::erase_if(positions, [](const auto& spot) { return !spot; });
    std::ranges::stable_sort(positions, std::ranges::less(), [](const PitStopSpot* spot) { return spot->position; });
    // Numbered after sorting, so a higher index lies further along the road and equals the place
    // in the list.
    for (int i = 0; i < int(positions.size()); ++i) positions[i]->Init(i);
}

void PitStopPositions::OnStart() {
    SetEnabled(false);
    // PitStopArea reads these two as well, to follow the race and its racers.
    gameplayAnim = GameplayAnimController::Instance();
    players = OpponentIndicatorController::PlyersOrderList.Value();
    AtRunStart(this, &PitStopPositions::GameplayStart);
}

void PitStopPositions::GameplayStart() {
    currentEmptySlot = FindEmptyAndNotPropablyUsedSlot(-1);
    if (!positions.empty()) SetEnabled(true);
}

void PitStopPositions::OnUpdate() {
    if (!gameplayAnim || !gameplayAnim->isPlayingAnim) {
        if (PitStopSpot* spot = PlayersSpot()) Release(*spot);  // given up there: the taps that follow aren't for the crew
        return SetEnabled(false);
    }
    // Below 0 nothing was free at the last look, so it is tried again in each frame.
    if (currentEmptySlot < 0) currentEmptySlot = FindEmptyAndNotPropablyUsedSlot(-1);
    for (BaseAnimController* racer : players) {
        if (!racer || !HasYetToStop(*racer)) continue;
        const int spot = SpotOf(*racer);
        // With no spot free the racer isn't sent anywhere. Otherwise the spot's position is a
        // percentage: 40 is reached at 0.4.
        if (spot >= 0 && racer->CurrentNormalizedTimeIgnoredStartTime >= positions[spot]->position * 0.01f)
            SendToSpot(*racer, spot);
    }
}

/// Close behind one another they reach the spots in any order: each keeps the one that it was given.
int PitStopPositions::SpotOf(const BaseAnimController& racer) {
    const Reservation* own = ReservationOf(&racer);
    return own ? own->slot : currentEmptySlot;
}

// Nothing here takes a racer out of firedForPlayers again, so each is served once.
bool PitStopPositions::HasYetToStop(const BaseAnimController& racer) const {
    return racer.isInPitStopArea && !std::ranges::count(firedForPlayers, &racer, &Ref<BaseAnimController>::Get);
}

/// Stops there, unless a spot further along has become free.
void PitStopPositions::SendToSpot(BaseAnimController& racer, int spot) {
    currentEmptySlot = spot;
    // Its own spot is left out, because its own reservation would end the search there. With spot
    // 1 reserved and 2 and 3 free again, this finds 3.
    const int further = FindEmptyAndNotPropablyUsedSlot(spot);
    if (further > spot) {
        // The old reservation is given up first, so the racer gets a fresh one further on. It
        // isn't in firedForPlayers yet and is handled again when it arrives there.
        RevertPitStopWheels(&racer);
        currentEmptySlot = further;
        PreparePitStopWheels(racer);
        return;
    }
    firedForPlayers.emplace_back(&racer);
    // Changes nothing for a racer who already holds this spot; one without a reservation gets it
    // now.
    PreparePitStopWheels(racer);
    positions[spot]->EnableSlot(racer, {this, &PitStopPositions::ReleasePitStopSpot});
    currentEmptySlot = FindEmptySlot();
}

// The spot just before the first used one, reservations ignored. Of four spots, all unused gives
// 3, spot 2 used gives 1, and spot 0 used gives -1.
int PitStopPositions::FindEmptySlot() const {
    const auto firstUsed = std::ranges::find_if(positions, [](const PitStopSpot* spot) { return spot->IsUsed(); });
    return int(firstUsed - positions.begin()) - 1;
}

// The last free spot before the first that is used or reserved, or -1. With spot 2 of five taken
// it returns 1, although 3 and 4 may be free. An ignoreIndex of -1 leaves none out.
int PitStopPositions::FindEmptyAndNotPropablyUsedSlot(int ignoreIndex) const {
    int last = -1;
    for (int i = 0; i < int(positions.size()); ++i) {
        if (i == ignoreIndex) continue;
        if (positions[i]->IsUsed() || positions[i]->IsProbablyUsed()) break;
        last = i;
    }
    return last;
}

// Reservations

PitStopPositions::Reservation* PitStopPositions::ReservationOf(const BaseAnimController* racer) {
    const auto found = std::ranges::find_if(propablyUsedSlotsForWheels,
                                            [&](const Reservation& one) { return one.racer.Get() == racer; });
    return found == propablyUsedSlotsForWheels.end() ? nullptr : &*found;
}

void PitStopPositions::PreparePitStopWheelsFromEvent(BaseAnimController* racer) {
    currentEmptySlot = FindEmptySlot();
    PreparePitStopWheels(*racer);
}

void PitStopPositions::PreparePitStopWheels(BaseAnimController& racer) {
    if (Reservation* own = ReservationOf(&racer)) {
        // Already in the right spot, or no other to move to: the reservation stays.
        if (own->slot == currentEmptySlot || currentEmptySlot < 0) return;
        positions[own->slot]->RevertPitStopWheels(racer);
        own->slot = currentEmptySlot;
        positions[own->slot]->PreparePitStopWheels(racer);
        return;
    }
    // Searches anew instead of using currentEmptySlot, which may come from FindEmptySlot and so
    // ignore spots reserved by others.
    const int slot = FindEmptyAndNotPropablyUsedSlot(-1);
    if (slot < 0) return;
    Reservation* free = ReservationOf(nullptr);
    (free ? *free : propablyUsedSlotsForWheels.emplace_back()) = {&racer, slot};
    positions[slot]->PreparePitStopWheels(racer);
}

void PitStopPositions::RevertPitStopWheels(BaseAnimController* racer) {
    Reservation* own = racer ? ReservationOf(racer) : nullptr;
    if (!own) return;
    // The entry stays in the list as a free one, so its slot can still be read on the next line.
    own->racer = nullptr;
    positions[own->slot]->RevertPitStopWheels(*racer);
}

// Leaving

PitStopSpot* PitStopPositions::PlayersSpot() const {
    const auto found =
        std::ranges::find_if(positions, [](const PitStopSpot* spot) { return spot->IsUsed() && spot->itsPlayer(); });
    return found == positions.end() ? nullptr : found->Get();
}

void PitStopPositions::Release(PitStopSpot& spot) {
    spot.ReleaseSlot({this, &PitStopPositions::DoneReleasePitStopSpot});
}

// A rival behind the player has to wait. With the player in spot 2, one who is ready in spot 1 is
// held back, while one in spot 3 goes at once.
void PitStopPositions::ReleasePitStopSpot(PitStopSpot* spot) {
    if (!spot->itsPlayer()) {
        const PitStopSpot* players = PlayersSpot();
        if (players && spot->SlotIndex() < players->SlotIndex())
            waitingSpotsForPlayer.emplace_back(spot);
        else
            Release(*spot);
        return;
    }
    // Everyone still standing ahead is released before the player, ready or not, so that the way
    // out is free.
    for (PitStopSpot* ahead : positions)
        if (ahead->IsUsed() && ahead->SlotIndex() > spot->SlotIndex()) Release(*ahead);
    Release(*spot);
    ReleaseWaiting();
}

void PitStopPositions::ReleaseWaiting() {
    // The list is emptied before the first release, so a callback that leads back here can't
    // release the same spots twice.
    for (PitStopSpot* behind : std::exchange(waitingSpotsForPlayer, {})) Release(*behind);
}

void PitStopPositions::DoneReleasePitStopSpot(PitStopSpot* spot) {
    if (spot->itsPlayer()) ReleaseWaiting();  // who got ready while the player's crew still tidied up
    RevertPitStopWheels(spot->SlotPlayer());
    CheckPitStopsAfterRelease(spot->SlotPlayer());
}

// Deals out the reservations again after a spot was freed, so that racers still on their way can
// move further along.
void PitStopPositions::CheckPitStopsAfterRelease(BaseAnimController* racer) {
    if (!reprepareWhenAnySlotRelase) return;
    // Holds its own references, because reverting clears the racer in each reservation.
    Refs<BaseAnimController> waiting;
    for (const Reservation& reservation : propablyUsedSlotsForWheels)
        if (reservation.racer && !positions[reservation.slot]->IsUsed()) waiting.push_back(reservation.racer);
    // All are given up before any is handed out; one that remained would end the search for the
    // others. The first in the list then gets the furthest free spot.
    for (BaseAnimController* one : waiting) RevertPitStopWheels(one);
    currentEmptySlot = FindEmptySlot();
    for (BaseAnimController* one : waiting)
        if (one != racer) PreparePitStopWheels(*one);
}

DESCRIBE(PitStopPositions, Component) {
    FIELDS(positions, reprepareWhenAnySlotRelase);
}
