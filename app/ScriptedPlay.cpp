#include "app/ScriptedPlay.h"

#include <cstdio>
#include <set>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiRect.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

namespace {

constexpr double frameTime = 1.0 / 60;
constexpr int levelsToPlay = 3, mostRuns = 60;
constexpr double longestRun = 120, longestWait = 30;  // seconds of frames

double played = 0;

void Frame() {
    Loop::Step(frameTime);
    played += frameTime;
}

/// Frames until it holds; false when that takes too long.
template <class Condition>
bool Wait(Condition holds, double limit) {
    for (const double end = played + limit; !holds();) {
        if (!Loop::IsRunning() || played >= end) return false;
        Frame();
    }
    return true;
}

/// The button of that name, if a player could press it now.
const Button* Ready(const char* name) {
    for (const Button* button : FindAll<Button>())
        if (button->ObjectName() == name && button->CanInteract()) return button;
    return nullptr;
}

void Tap(const Button& button) {
    const UiRect& area = *UiRect::Of(button.Host());
    const auto corners = area.WorldCorners();  // on a canvas over the screen these are pixels
    const Vector3 middle = (corners[0] + corners[2]) / 2;
    Input::Feed(InputEvent::Press(0, {middle.x, middle.y}));
    Frame();
    Input::Feed(InputEvent::Release(0));
    Frame();
}

bool TapWhenReady(const char* name) {
    if (!Wait([&] { return Ready(name) != nullptr; }, longestWait)) return false;
    Tap(*Ready(name));
    return true;
}

void BuyUpgrades() {
    for (const char* name : {"Engine", "Boost", "Bonus"})
        if (const Button* button = Ready(name)) Tap(*button);
}

/// Drives and flies with a finger on the screen; gives up a run that never ends.
bool Drive() {
    Input::Feed(InputEvent::Press(0, {5, 5}));
    bool isOver = Wait([] { return !GameManager::inGameplay; }, longestRun);
    Input::Feed(InputEvent::Release(0));
    Frame();
    if (isOver) return true;
    return TapWhenReady("Skip") && Wait([] { return !GameManager::inGameplay; }, longestWait);
}

bool IsMenuReady() {
    return Ready("Play") != nullptr;
}

uint32_t Coins() {
    return CoinsManager::Instance()->CoinsValue();
}

/// Takes the pay that the result page shows and goes back to the menu. False when it didn't arrive in the wallet.
bool Collect() {
    const auto offered = [] {
        const Button* next = Ready("Next level");
        return next ? next : Ready("Get");
    };
    if (!Wait([&] { return offered() != nullptr; }, longestWait)) return false;
    const uint32_t expected = Coins() + uint32_t(ResultScreenManager::Instance()->BaseTotal());
    Tap(*offered());
    if (!Wait(IsMenuReady, longestWait)) return false;
    if (Coins() == expected) return true;
    std::fprintf(stderr, "game: the wallet holds %u coins in place of %u\n", Coins(), expected);
    return false;
}

const char* HowItEnded() {
    return GameManager::win ? "goal reached" : GameManager::skipWasUsed ? "given up" : "landed";
}

/// One run from the menu back to the menu. False when the game got stuck.
bool PlayRun(std::set<std::string>& levels) {
    if (!Wait(IsMenuReady, longestWait)) return false;
    BuyUpgrades();
    if (!TapWhenReady("Play") || !Wait([] { return bool(GameManager::inGameplay); }, longestWait)) return false;
    const std::string level = LevelSelectController::Instance()->CurrentSelectedLevel().sceneName;
    levels.insert(level);
    if (!Drive()) return false;
    const int distance = ResultScreenManager::Instance()->totalDistance;
    const char* const end = HowItEnded();
    if (!Collect()) return false;
    const std::string edition = NameOf(MultiProject::MultiProjectTypeConfig::MultiProjectType());
    std::printf("%s  %s  %d m  %s  %u coins\n", edition.c_str(), level.c_str(), distance, end, Coins());
    std::fflush(stdout);
    return true;
}

}  // namespace

int ScriptedPlay(int runs) {
    Clock::ByHand();
    std::set<std::string> levels;
    int run = 0;
    for (; run < runs || (levels.size() < levelsToPlay && run < mostRuns); ++run) {
        if (PlayRun(levels)) continue;
        std::fprintf(stderr, "game: stuck after %.0f seconds\n", played);
        return 1;
    }
    if (levels.size() >= levelsToPlay) return 0;
    std::fprintf(stderr, "game: %d runs don't lead to level %d\n", run, levelsToPlay);
    return 1;
}
