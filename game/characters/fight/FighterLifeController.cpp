/*
 * Keeps a fighter's life and its bar, puts up its pictures and ends the fight when the life is
 * gone. SetUp fixes the starting health as the full bar, the player's being read once gameplay
 * runs. Hits arrive through DecLife, which scores those dealt by the player before it takes the
 * life away. EndFight then runs on the loser and hands the win to the other fighter.
 */
#include "game/characters/fight/FighterLifeController.h"

#include "engine/math/Random.h"
#include "engine/ui/UiImage.h"
#include "game/characters/fight/CameraMoveFightMode.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

// Setting up

void FighterLifeController::OnStart() {
    StartRoutine(SetUp(), "SetUp");
}

void FighterLifeController::InitBar() {
    if (const SceneObject* bar = FindObject(healthBarName)) healthBar = bar->Get<UiImage>();
}

Routine FighterLifeController::SetUp() {
    fighterController = Get<FighterController>();
    InitBar();
    if (fighterController->IsPlayer()) {
        while (!GameManager::inGameplay) co_await NextFrame();
        currentHealth = fighterController->fighterParameters->HP();
    }
    // The bar may not have existed at the first try, so it is looked for again, and DecLife does
    // so once more.
    if (!healthBar) InitBar();
    // Taken after the player's health has been read, because DecLife divides by it.
    currentMaxHealth = currentHealth;

    while (!GameManager::inGameplay) co_await NextFrame();
    while (!ShowAvatar(avatarImageName)) co_await NextFrame();
    while (!ShowAvatar(avatarImageName + "2")) co_await NextFrame();
}

bool FighterLifeController::ShowAvatar(const std::string& name) const {
    const SceneObject* object = FindObject(name);
    // False makes SetUp try again in the next frame. An object without an image still gives true,
    // as waiting would not help.
    if (!object) return false;
    if (auto* image = object->Get<UiImage>()) {
        image->sprite = avatarSprite;
        image->SetNativeSize();
    }
    return true;
}

// Life

/// Shown at the attack that earns it.
static void ShowScore(const FightingFigure::AnimationInfo* attack, float points) {
    auto* score = PointsManager::Instance();
    // Without a marker there is no place to show the points, so none are announced.
    if (score && attack && attack->actionPosition)
        score->ShowHitNotification(attack->actionPosition->Position(), RoundToInt(points), false, false);
}

void FighterLifeController::DecLife(float lifeToDec, float delay) {
    if (delay > 0)
        StartRoutine(DecLifeLater(lifeToDec, delay), "DecLifeLater");
    else
        DecLife(lifeToDec);
}

Routine FighterLifeController::DecLifeLater(float lifeToDec, float delay) {
    co_await RealSeconds(delay);
    DecLife(lifeToDec);
}

void FighterLifeController::DecLife(float lifeToDec) {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const bool isSkipped = vehicle && vehicle->hasReseted;  // its result is on the way
    // Hits whose delay runs out after the end of the fight change nothing, which also keeps
    // EndFight from running again.
    if (!GameManager::inGameplay || isSkipped) return;
    if (!healthBar) InitBar();
    // A fighter whose bar cannot be found loses no life and earns the attacker no points.
    if (!healthBar) return;
    const FighterController* attacker = fighterController->targetOpponent;
    if (attacker && attacker->IsPlayer())
        ShowScore(attacker->lastHitAnimInfo,
                  Random::Shared().Range(900.0f, 1100.0f) * attacker->fighterParameters->HitPower());
    currentHealth -= lifeToDec;
    // From 5 down to 4.5, the bar shows 0.9.
    healthBar->fill = currentHealth / currentMaxHealth;
    if (currentHealth <= 0) EndFight();
}

void FighterLifeController::EndFight() {
    // Set before EndGameplay, so that whatever it calls already sees the result. When the player
    // loses, win is left as it was.
    if (!fighterController->IsPlayer()) GameManager::win = true;
    GameManager::Instance()->EndGameplay();
    fighterController->SetRigidRagdoll();
    // Merely queued: the winner's own OnUpdate plays it after its current animation.
    if (FighterController* winner = fighterController->targetOpponent) winner->QueueWinAnim();
    if (auto* camera = CameraMoveFightMode::Instance()) camera->EnableFinalCutscene();
}

void FighterLifeController::SuccessfullBlock() {
    FighterController* player = fighterController->targetOpponent;
    // This fighter is the attacker here, and only an opponent's attack on the player goes further.
    if (fighterController->IsPlayer() || !player || !player->IsPlayer()) return;
    // A block pays a fixed amount, 500 at a power of 0.5, shown at the marker of the blocked
    // attack.
    ShowScore(fighterController->lastHitAnimInfo, 1000 * player->fighterParameters->HitPower());
    player->BackForceTranslate(0.33f);
}

DESCRIBE(FighterLifeController, Component) {
    FIELDS(healthBarName, currentHealth, avatarSprite, avatarImageName, fighterController, healthBar);
}
