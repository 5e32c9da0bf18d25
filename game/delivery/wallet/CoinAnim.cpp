/*
 * Flies one coin image in two legs: ShowCor sets the goal and the speed of each, and OnUpdate
 * moves the coin there. Init must come before Hide and Show, which use the image and colours it
 * fetches.
 */
#include "game/delivery/wallet/CoinAnim.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/ui/UiImage.h"

using namespace engine;

void CoinAnim::Init() {
    image = Get<UiImage>();
    c1 = image->color;
    c0 = c1.WithAlpha(0);
}

void CoinAnim::Hide() {
    image->SetEnabled(false);
    SetEnabled(false);
}

void CoinAnim::Show(Vector3 posStart, Vector3 pos0, float delay, Vector3 pos1) {
    if (DEBUG) Log::Error("[CoinAnim] Show ::: " + ObjectName());
    StopRoutines();  // the last flight would hide it on the way
    StartRoutine(ShowCor(posStart, pos0, delay, pos1));
}

Routine CoinAnim::ShowCor(Vector3 posStart, Vector3 pos0, float delay, Vector3 pos1) {
    SetEnabled(true);
    image->SetEnabled(true);
    image->color = c1;
    SetPosition(posStart);
    targetPos = pos0;
    animSpeed = 8;
    co_await RealSeconds(delay);
    targetPos = pos1;
    animSpeed = 6;
    for (float way = Distance(Position(), targetPos); way > 5; way = Distance(Position(), targetPos)) {
        // Fades over the last 100 units: at 50 the coin has half its opacity.
        image->color = Lerp(c0, c1, way * 0.01f);
        co_await NextFrame();
    }
    Hide();
}

void CoinAnim::OnUpdate() {
    // Covers a share of the remaining way, so the coin slows down near the goal; the routine
    // therefore ends the flight at 5 units.
    SetPosition(Lerp(Position(), targetPos, Clock::UnscaledFrameTime() * animSpeed));
}

DESCRIBE(CoinAnim, Component) {
    FIELDS(DEBUG);
}
