/*
 * Animates a purse when the wallet reports a change. Changed either starts the count and the gain
 * label through Tell, or keeps the gain in missed while the purse is off or its panel hidden.
 * Return tells that gain when the panel shows again soon enough.
 */
#include "game/economy/wallet/PurseCounter.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/HitPointAnim.h"

using namespace engine;

void PurseCounter::OnStart() {
    auto& changed = currency == CoinsStoreTypeEnum::Gems      ? CoinsManager::GemsChangedEvent
                    : currency == CoinsStoreTypeEnum::Tickets ? CoinsManager::TicketsChangedEvent
                                                              : CoinsManager::CoinsChangedEvent;
    changed.Subscribe(this, &PurseCounter::Changed);
    if (auto* panel = Above<GuiRectAnim>()) panel->OnShowStartEvent.Subscribe(this, &PurseCounter::Return);
}

/// The wallet has written the new count already.
void PurseCounter::Changed(uint32_t before, uint32_t now) {
    // An interrupted count goes on from the number on screen: with 120 shown, a change from 150 to
    // 200 counts from 120, while the label says +50. The cap at now keeps the unsigned difference
    // in CountUp from wrapping.
    const uint32_t from = counting.IsRunning() ? std::min(shown, now) : before;
    StopRoutine(counting);
    const GuiRectAnim* panel = Above<GuiRectAnim>();
    if (now < before) paid = Clock::RealTime();
    if (now <= before)
        missed = {};
    else if (IsOn() && (!panel || panel->show))
        Tell(from, now, now - before);
    else
        missed = {before, now, Clock::RealTime()};
}

void PurseCounter::Return() {
    static constexpr double Recently = 2;  // seconds; else it was seen in another purse
    // Taking the record out makes sure that a gain is told once. An empty record dates from -100,
    // too old to pass the test below.
    const Missed last = std::exchange(missed, {});
    if (Clock::RealTime() - last.since < Recently) Tell(last.from, last.to, last.to - last.from);
}

void PurseCounter::Tell(uint32_t from, uint32_t to, uint32_t gained) {
    if (gain) StartRoutine(ShowGain(gained));
    counting = StartRoutine(CountUp(from, to));
}

/// A purchase may pay a bonus: the price stands in the same place for a moment.
Routine PurseCounter::ShowGain(uint32_t gained) {
    static constexpr double PriceShown = 0.7;  // seconds
    while (Clock::RealTime() < paid + PriceShown) co_await NextFrame();
    if (gain) gain->Show(gainPlace, "+" + ToText(gained, "N0"), false, false);
}

Routine PurseCounter::CountUp(uint32_t from, uint32_t to) {
    for (float time = -delay; time < duration; time += Clock::UnscaledFrameTime()) {
        // During the delay time is negative and clamps to 0, so the old count stands. From 100 to
        // 200 in 0.5 seconds, 0.25 gives 150.
        shown = from + uint32_t(double(to - from) * Clamp01(time / duration));
        if (!count) co_return;
        count->SetText(ToText(shown, "N0"));
        co_await NextFrame();
    }
    // The loop ends before the full share is reached, so the exact sum is written here.
    if (count) count->SetText(ToText(to, "N0"));
}

DESCRIBE(PurseCounter, Component) {
    FIELDS(currency, count, gain, gainPlace, delay, duration);
}
