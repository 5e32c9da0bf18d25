/*
 * Gathers coins during a stop and later flies to its counterpart on the result page. Show empties
 * it and puts it back at its start, AddCoins fills it, and StartAnim sends it off. On arrival it
 * hides and the counterpart appears. The sum outlives Hide, until the next Show.
 */
#include "game/delivery/stops/TrainResultPageSuitcase.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"

using namespace engine;

void TrainResultPageSuitcase::Init() {
    if (std::exchange(initialised, true)) return;
    guiImageAnim = Get<GuiImageAnim>();
    // Taken once, before the first flight moves it, so that Show can return it there.
    pos0 = Position();
    sca0 = Host()->LocalScale();
}

void TrainResultPageSuitcase::Show() {
    Init();
    ShowOnPage(false);
    SetPosition(pos0);
    Host()->SetLocalScale(sca0);
    currentCoins = 0;
    HideAllImmediately(cashStates);
    if (guiImageAnim) guiImageAnim->Show();
    isMoving = false;
}

void TrainResultPageSuitcase::AddCoins(int val, bool) {
    currentCoins += val;
    // Each call reveals one more note. With three notes a fourth call still adds its coins but
    // shows nothing new.
    const auto next = std::ranges::find_if(cashStates, [](GuiImageAnim* note) { return note && !note->show; });
    if (next != cashStates.end()) (*next)->Show();
}

void TrainResultPageSuitcase::StartAnim() {
    Init();
    isMoving = true;
    ShowAll(cashStates);
}

void TrainResultPageSuitcase::Hide() {
    Init();
    if (guiImageAnim) guiImageAnim->Hide();
    isMoving = false;
}

void TrainResultPageSuitcase::ShowOnPage(bool on) const {
    if (targetSuitcaseTrans) targetSuitcaseTrans->SetActive(on);
}

void TrainResultPageSuitcase::OnUpdate() {
    if (!isMoving || !targetSuitcaseTrans) return;
    constexpr float Near = 5;  // canvas units
    const float seconds = Clock::UnscaledFrameTime();
    const Vector3 goal = targetSuitcaseTrans->Position(), goalScale = targetSuitcaseTrans->LocalScale();
    SetPosition(MoveToward(Position(), goal, moveTowardSpeed * seconds));
    Host()->SetLocalScale(MoveToward(Host()->LocalScale(), goalScale, scaleLerpSpeed * seconds));
    // Within 5 units both position and scale jump to the goal, so a scale that lags behind still
    // ends right.
    if (Distance(Position(), goal) >= Near) return;
    SetPosition(goal);
    Host()->SetLocalScale(goalScale);
    Hide();
    ShowOnPage(true);
}

DESCRIBE(TrainResultPageSuitcase, Component) {
    FIELDS(targetSuitcaseTrans, cashStates, moveTowardSpeed, scaleLerpSpeed);
}
