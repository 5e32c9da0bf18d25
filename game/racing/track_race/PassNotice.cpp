/*
 * Watches the player's place during a race and shows a message when a change has held long enough.
 * OnUpdate compares the place with the one told last, Tell finds the rival by comparing the old
 * and new orders, and Say fills the texts and starts the animations. Times and the told place go
 * back to zero whenever the player is not racing.
 */
#include "game/racing/track_race/PassNotice.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/SpeedView.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

static constexpr float Jolt = 0.25f;

void PassNotice::Say(bool hasPassed, const std::string& nick) const {
    const std::string words = hasPassed ? LocalizeString::GetStringFormat("bye_rival", "BYE, {0}!", {nick})
                                        : LocalizeString::GetStringFormat("rival_says_bye", "{0}: BYE BYE!", {nick});
    for (UiText* text : hasPassed ? passedTexts : lostTexts)
        if (text) text->SetText(words);
    // The opposite message is ended first, so that the two do not run together.
    for (AnimatedObject* anim : hasPassed ? lostAnims : passedAnims)
        if (anim) anim->SetEndPosition();
    for (AnimatedObject* anim : hasPassed ? passedAnims : lostAnims)
        if (anim) anim->Enable();
}

/// Names the one next to the player among those who were on his other side.
void PassNotice::Tell(const Racers& now, int place) {
    const bool hasPassed = place < told;
    const auto player = std::ranges::find_if(before, [](const auto& one) { return one && one->itsPlayer(); });
    // Old order A, B, player and new order A, player, B: B was ahead and now stands behind, so it
    // is the one passed.
    const auto isNews = [&](const BaseAnimController* racer) {
        const auto was = std::ranges::find(before, racer, [](const auto& one) { return one.Get(); });
        return racer && racer->itsOpponent() && was != before.end() && (was < player) == hasPassed;
    };
    const BaseAnimController* other = nullptr;
    // Begins at the player's own entry and goes down the list after a pass, up after a loss, so
    // the nearest match wins.
    for (int i = place - 1; !other && i >= 0 && i < int(now.size()); i += hasPassed ? 1 : -1)
        if (isNews(now[i])) other = now[i];
    // Updated before the checks below, so a change that goes unannounced is not brought up later.
    before = now;
    told = place;
    if (!other || other->PlayerParams.nick.empty() || quiet < quietTime) return;
    quiet = 0;
    Say(hasPassed, other->PlayerParams.nick);
    if (!hasPassed) return;
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySoundIfCan(SfxManager::ClipType::pointsShow, 0.9f, 1.2f);
    const auto* race = GameplayAnimController::Instance();
    if (auto* view = race ? race->Get<SpeedView>() : nullptr) view->Jolt(Jolt);
}

void PassNotice::OnUpdate() {
    const auto* race = GameplayAnimController::Instance();
    const Racers& now = OpponentIndicatorController::PlyersOrderList;
    if (!race || !race->isPlayingAnim) {
        told = 0;
        quiet = lasted = 0;
        return;
    }
    quiet += Clock::FrameTime();
    const int place = race->CurrentPlaceIndex();
    // A place below 1 means no ranking yet. In the pit stop the told place is kept, so the change
    // counts after leaving it.
    if (place < 1 || race->isInPitStopArea) return;
    if (told == 0) {
        before = now;
        told = place;
    }
    // Returning to the told place starts the count again, but moving on to yet another place does
    // not. With frames of 0.1 s and the default 0.35, the fourth frame tells it.
    lasted = place == told ? 0 : lasted + Clock::FrameTime();
    if (lasted >= holds) Tell(now, place);
}

DESCRIBE(PassNotice, Component) {
    FIELDS(passedTexts, lostTexts, passedAnims, lostAnims, holds, quietTime);
}
