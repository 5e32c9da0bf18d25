#include "app/scripted/DoctorPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/scoring/BonusLevelResultPage.h"

using namespace engine;

namespace scripted {

/// Where the finger has to be for the tool to lie on that place.
static Vector2 FingerFor(const MiniGameBase& game, const Vector3& place) {
    constexpr float sidewaysReach = 1.5f;
    const Vector3 tool{place.x / sidewaysReach, place.y, game.tool->Position().z};
    return game.camera->WorldToScreen(tool - game.fingerOffset).XY();
}

static void Treat(const MiniGameBase& game) {
    constexpr double longestTreatment = 5;
    for (const auto& target : game.allMiniGameTargets) {
        Touch(FingerFor(game, target->Position()));
        Wait([&] { return target->done || game.isEndGame; }, longestTreatment);
        Release();
    }
}

/// The offer costs a video, which may still be on its way: then the menu offers it again.
static bool OpenClinic() {
    constexpr int mostTries = 10;
    const auto isOpen = [] { return Ready("Tweezers") != nullptr; };
    const char* offer = "Help";
    for (int i = 0; i < mostTries && TapWhenReady(offer); ++i) {
        if (Wait([&] { return isOpen() || Ready("OK"); }) && isOpen()) return true;
        if (!TapWhenReady("OK")) return false;
        offer = "Doctor";
    }
    return false;
}

static bool HelpDriver() {
    if (!OpenClinic() || !TapWhenReady("Tweezers") || !MiniGameBase::Instance) return false;
    Treat(*Ref<MiniGameBase>(MiniGameBase::Instance));
    const Button* pay = WaitFor("Pay");
    if (!pay || !Collect(*pay, BonusLevelResultPage::Instance()->totalGetReward, IsMenuReady)) return false;
    Report("doctor  %.0f %% treated", 100 * MiniGameBase::MiniGameProgress);
    return true;
}

bool DoctorPlayer::PlayRun() {
    const bool isOffered = GameManager::PopupType() == GameManager::PopupTypeEnum::BonusLevel;
    return isOffered ? HelpDriver() : LevelPlayer::PlayRun();
}

}  // namespace scripted
