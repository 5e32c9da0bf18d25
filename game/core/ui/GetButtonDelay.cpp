#include "game/core/ui/GetButtonDelay.h"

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

void GetButtonDelay::OnDestroy() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &GetButtonDelay::Initialize);
}

void GetButtonDelay::Initialize() {
    BUTTON_DELAY = TQPluginsBinding::IsInReview() ? 0 : Utils::RemoteValue::GetParameter(RemoteKey, BUTTON_DELAY);
    canUse = BUTTON_DELAY > 0;
}

void GetButtonDelay::OnEnable() {
    if (!canUse) return;
    StopRoutine(RoutineName);
    StartRoutine(Countdown(), RoutineName);
}

Routine GetButtonDelay::Countdown() {
    const auto write = [this](int seconds) {
        if (timer) timer->SetText(std::to_string(seconds));
    };
    write(BUTTON_DELAY);
    button->interactable = false;
    content->SetActive(true);
    co_await RealSeconds(0.25);  // the game may stand still behind the page
    for (int i = BUTTON_DELAY; i > 0; --i) {
        write(i);
        co_await RealSeconds(1);
    }
    button->interactable = true;
    content->SetActive(false);
}

DESCRIBE(GetButtonDelay, Component) {
    FIELDS(content, timer, BUTTON_DELAY);
}
