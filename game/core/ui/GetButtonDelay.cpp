/*
 * Locks a button behind a visible countdown. Creation hides the countdown and fetches the number
 * of seconds, at once or when the plugins report that they are ready. Enabling the object then
 * restarts the countdown coroutine, but does nothing while the number is unknown or zero.
 */
#include "game/core/ui/GetButtonDelay.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

namespace {
constexpr const char* RoutineName = "DelayCor";
constexpr const char* RemoteKey = "_GAME_END_GET_BUTTON_DELAY";
}  // namespace

void GetButtonDelay::OnCreate() {
    if (!content) return;
    button = Get<Button>();
    content->SetActive(false);
    if (TQPluginsBinding::IsReady())
        Initialize();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &GetButtonDelay::Initialize);
}

void GetButtonDelay::Initialize() {
    BUTTON_DELAY = TQPluginsBinding::IsInReview() ? 0 : Utils::RemoteValue::GetParameter(RemoteKey, BUTTON_DELAY);
    canUse = BUTTON_DELAY > 0;
}

void GetButtonDelay::OnEnable() {
    if (!canUse) return;
    // A countdown left from an earlier enabling would write to the same timer and unlock the
    // button at its own end.
    StopRoutine(RoutineName);
    StartRoutine(Countdown(), RoutineName);
}

Routine GetButtonDelay::Countdown() {
    const auto write = [this](int seconds) {
        if (timer) timer->SetText(std::to_string(seconds));
    };
    content->SetActive(true);
    // By real time: the game may stand still behind the page.
    double left = BUTTON_DELAY + 0.25;
    for (const double end = Clock::RealTime() + left; left > 0; left = end - Clock::RealTime()) {
        // For a delay of 5, left starts at 5.25 and rounds up to 6; the cap shows 5 instead, which
        // therefore stands for 1.25 seconds.
        write(std::min(int(std::ceil(left)), BUTTON_DELAY));
        button->interactable = false;  // the sliding panel around it makes it usable when it arrives
        co_await NextFrame();
    }
    button->interactable = true;
    content->SetActive(false);
}

DESCRIBE(GetButtonDelay, Component) {
    FIELDS(content, timer, BUTTON_DELAY);
}
