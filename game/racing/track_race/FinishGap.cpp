/*
 * Works out how far the player came in behind the best racer who has finished and shows it. The
 * static stop event calls OnFinish, which goes on only once the player is in; texts and animations
 * stay untouched for a winner.
 */
#include "game/racing/track_race/FinishGap.h"

#include "engine/text/Format.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

void FinishGap::OnCreate() {
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &FinishGap::OnFinish);
}

void FinishGap::OnFinish() {
    const auto* player = GameplayAnimController::Instance();
    if (!player || !player->IsLevelEnd) return;
    float best = player->FinishTime;
    for (const BaseAnimController* racer : OpponentIndicatorController::PlyersOrderList.Value())
        if (racer && racer->IsLevelEnd) best = std::min(best, racer->FinishTime);
    // Each time is cut to tenths before subtracting: 61.28 and 60.71 give 612 - 607 = 5, shown as
    // 0.5, though the true gap is 0.57.
    const int tenths = int(player->FinishTime * 10) - int(best * 10);  // as the standings cut them
    if (tenths <= 0) return;
    const std::string seconds = ToText(float(tenths) / 10, "N1");
    for (UiText* text : texts)
        if (text)
            text->SetText(
                Utils::Localizations::LocalizeString::GetStringFormat("seconds_behind", "{0} s behind!", {seconds}));
    for (AnimatedObject* anim : anims)
        if (anim) anim->Enable();
}

DESCRIBE(FinishGap, Component) {
    FIELDS(texts, anims);
}
