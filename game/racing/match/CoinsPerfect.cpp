/*
 * Turns swap and level-end events into coins: each amount is booked on the result page at once and
 * then counted up in text over the vehicle. Both events lead through ShowCoinsAnim, so a new
 * amount replaces one that is still counting. The component stays disabled between amounts:
 * ShowCoinsAnim enables it, and OnUpdate moves the text with the vehicle until the animations end,
 * then disables it.
 */
#include "game/racing/match/CoinsPerfect.h"

#include "engine/core/Clock.h"
#include "engine/render/Text3D.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/text/Format.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Vibration.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/MatchRaceResultScreen.h"
#include "game/services/bridge/DebugController.h"

using namespace engine;

void CoinsPerfect::OnStart() {
    for (const auto& anim : anims) {
        anim->SetShowOnEnableDisable(true);
        anim->Host()->SetActive(false);
    }
    CarTypeController::CarTypeChangedEvent.Subscribe(this, &CoinsPerfect::CarTypeChanged);
    CarTypeController::LevelEndedEvent.Subscribe(this, &CoinsPerfect::LevelEnded);
    SetEnabled(false);
}

// The streak is already raised when this runs, so the first perfect swap reads entry 1. With {0,
// 10, 20} a streak pays 10, 20, 20 and so on.
int CoinsPerfect::CoinsForPerfect() const {
    if (coinsPerPerfect.empty()) return 0;
    return coinsPerPerfect[std::min(independentPerfectCount, int(coinsPerPerfect.size()) - 1)];
}

void CoinsPerfect::CarTypeChanged(CarType* newCar, bool itsPerfect, int) {
    independentPerfectCount = itsPerfect ? independentPerfectCount + 1 : 0;
    const int coins = itsPerfect ? CoinsForPerfect() : 0;
    if (coins > 0)
        ShowCoinsAnim(newCar, coins);
    else
        carType = newCar;  // an amount still on its way moves over
}

// With the default values a victory at level 3 gives 500 + 3 * 150 = 950, and a defeat gives 500.
void CoinsPerfect::LevelEnded(CarType* player, CarType*, bool itsVictory, int currentLevel) {
    ShowCoinsAnim(player, coinsForVictory + (itsVictory ? currentLevel * coinsForVictoryPerLevel : 0));
}

void CoinsPerfect::ShowCoinsAnim(CarType* rewardedCar, int coins) {
    StopRoutine("CoinsTextAnim");
    // Booked before the HUD check and the animation, so a hidden HUD or a count cut short costs no
    // coins.
    if (auto* page = MatchRaceResultScreen::Instance()) page->AddEarnedCoins(coins);
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) return;
    carType = rewardedCar;
    FollowCar();
    Write("");
    for (const auto& anim : anims) {
        anim->Host()->SetActive(true);
        anim->Enable();  // anew: it may still be there from the last amount
    }
    for (const auto& effect : particles) effect->Play();
    SetEnabled(true);
    StartRoutine(CoinsTextAnim(coins), "CoinsTextAnim");
}

Routine CoinsPerfect::CoinsTextAnim(int coins) {
    constexpr double Duration = 0.4, StepLength = 0.04;  // seconds
    co_await Seconds(0.33);
    const double start = Clock::Time();
    float pitch = 1;
    for (int step = 0;; ++step) {
        // The share comes from elapsed time, not from the step number, so slow frames make bigger
        // jumps instead of a longer count. After 0.2 s, 500 coins read +250; the clamp makes the
        // last text the exact amount.
        const float share = Clamp01(float((Clock::Time() - start) / Duration));
        Write(Format("+{0}", RoundToInt(float(coins) * share)));
        if (step % 2 == 0) {
            Vibration::PlayMediumVibe(true);
            if (auto* sounds = SfxManager::Instance())
                sounds->PlaySound(SfxManager::ClipType::pickupCoinShort, share < 1 ? 0.6f : 1, pitch);
            pitch += 0.01f;
        }
        if (share >= 1) co_return;
        co_await Seconds(StepLength);
    }
}

void CoinsPerfect::Write(const std::string& text) {
    for (const auto& label : texts) label->text = text;
}

void CoinsPerfect::FollowCar() {
    // Needs carType, which ShowCoinsAnim sets before the first call.
    coinsContent->SetPosition(Vector3(carType->WorldPosition().x, carType->LocalPosition().y, 0) + coinsContentShift);
}

void CoinsPerfect::OnUpdate() {
    if (std::ranges::any_of(anims, [](const auto& anim) { return anim->isAnimating; }))
        FollowCar();
    else
        SetEnabled(false);
}

DESCRIBE(CoinsPerfect, Component) {
    FIELDS(coinsContent, coinsContentShift, texts, anims, particles, coinsForVictory, coinsForVictoryPerLevel,
           coinsPerPerfect);
}
