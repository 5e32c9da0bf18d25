/*
 * Mixes ordinary level runs with treatments in the doctor's mini game. PlayRun waits for the menu,
 * then either hands over to LevelPlayer::PlayRun or goes through clinic, tweezers, targets and
 * pay. The set treatedOn ties this together: it keeps a level from being treated twice, its size
 * picks the patient who is left half treated, and it tells when the player is done.
 */
#include "app/scripted/DoctorPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/scoring/BonusLevelResultPage.h"

using namespace engine;

namespace scripted {

static void Treat(const MiniGameBase& game, size_t count) {
    constexpr double longestTreatment = 5, longestPatience = 30;
    for (size_t i = 0; i < count; ++i) {
        const DoctorMiniGameTarget& target = *game.allMiniGameTargets[i];
        Touch(game.FingerFor(target.Position()));
        // The finger stays on a target until it is done, but 5 seconds at most, so that one target
        // can't hold up the run.
        Wait([&] { return target.done || game.isEndGame; }, longestTreatment);
        Release();
    }
    Wait([&] { return game.isEndGame; }, longestPatience);
}

/// The way in costs a video, which may still be on its way.
static bool OpenClinic() {
    constexpr int mostTries = 10;
    const auto isOpen = [] { return Ready("Tweezers") != nullptr; };
    for (int i = 0; i < mostTries && TapWhenReady("Doctor"); ++i) {
        // Ends with the clinic open or with an "OK" to tap away before the next try; if neither
        // comes, the tap below fails and ends it.
        if (Wait([&] { return isOpen() || Ready("OK"); }) && isOpen()) return true;
        if (!TapWhenReady("OK")) return false;
    }
    return false;
}

static bool HelpDriver(bool isTired) {
    const std::string level = LevelName();
    if (!OpenClinic() || !TapWhenReady("Tweezers") || !MiniGameBase::Instance) return false;
    const MiniGameBase& game = *Ref<MiniGameBase>(MiniGameBase::Instance);
    // Whole division: of 7 targets a tired driver gets the first 3 treated.
    Treat(game, game.allMiniGameTargets.size() / (isTired ? 2 : 1));
    const Button* pay = WaitFor("Pay");
    if (!pay || !Collect(*pay, BonusLevelResultPage::Instance()->totalGetReward, IsMenuReady)) return false;
    Report("%s  doctor  %.0f %% treated", level.c_str(), 100 * MiniGameBase::MiniGameProgress);
    return true;
}

/// Whether the menu has the doctor's button, and this level's patient hasn't been seen yet.
static bool IsPatientWaiting(const std::set<std::string>& treated) {
    return !treated.contains(LevelName()) && Ready("Doctor");
}

bool DoctorPlayer::PlayRun() {
    if (!Wait(IsMenuReady)) return false;
    if (!IsPatientWaiting(treatedOn)) return LevelPlayer::PlayRun();
    // Entered before the treatment, so that the size already counts this patient: 2 means the
    // second.
    treatedOn.insert(LevelName());
    return HelpDriver(treatedOn.size() == 2);
}

bool DoctorPlayer::IsDone() const {
    const auto* controller = LevelSelectController::Instance();
    return controller && treatedOn.size() >= controller->levelParameters.size();
}

}  // namespace scripted
