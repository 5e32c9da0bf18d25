#include "game/racing/track_race/RivalPace.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/ReviveController.h"

using namespace engine;

static constexpr float HighestRivalLevel = 10;
static constexpr float Near = 18;   ///< metres behind the player
static constexpr float Behind = 3;  ///< metres from kart to kart, one behind the other
static constexpr float Halfway = 0.5f,
                       OwnTime = 0.92f;    ///< shares of the race; between them each goes for its own time
static constexpr float Unshown = 0.5f;     ///< share of a purchase that the player's speed doesn't show yet
static constexpr float Shot = 1.15f;       ///< times the player's usual speed: most rivals don't see him coming
static constexpr float Startled = 0.2f;    ///< share of their quickness to the side
static constexpr float Wary = 2.5f;        ///< times their quickness: the best one is to be beaten by driving
static constexpr float Edge = 5.8f;        ///< metres from the middle of the road
static constexpr float Verge = 5;          ///< the same where they pass him behind the goal
static constexpr float Dodge = 25;         ///< metres in a second to there: nobody sees it
static constexpr float UpToSpeed = 0.95f;  ///< share of the player's usual speed; then his start is over

static constexpr float Unseen = 16;         ///< metres behind the player
static constexpr float SetBack = 30;        ///< metres that a rival has lost by its fall
static constexpr float LastReturn = 0.85f;  ///< share of the race

void RivalPace::OnStart() {
    for (auto* rival : AllBelow<OpponentGameplayAnimController>(Inactive::Include))
        rivals.push_back({.racer = rival, .waves = 1 + int(rivals.size()) % 2, .level = rival->speedUpgradeLevel});
    if (comesBack <= 0) return;
    SceneObject* spares = SceneObject::Create("Spare vehicles", Host());
    spares->SetActive(false);
    for (Rival& rival : rivals)
        if (rival.racer->playerObject) rival.spare = Copy(rival.racer->playerObject, spares);
}

void RivalPace::OnUpdate() {
    const auto* race = GameplayAnimController::Instance();
    if (race && race->IsLevelEnd) return PassBeside(*race);
    GameManager::inGameplay ? Fight() : Prepare();
}

/// Whoever comes in later drives past the player, who stands there, and past the camera behind him: on both sides if he
/// leaves room for it.
void RivalPace::PassBeside(const GameplayAnimController& race) const {
    float free = 1;
    for (const Rival& rival : rivals) {
        free = -free;
        if (!rival.racer || !rival.racer->isPlayingAnim || !rival.racer->playerObject || !race.playerObject) continue;
        OpponentGameplayAnimController& racer = *rival.racer;
        const float player = racer.playerParent->PointToLocal(race.playerObject->Position()).x;
        const float line = racer.playerObject->LocalPosition().x - racer.aside;
        const float side = std::abs(player) < Verge / 2 ? free : player > 0 ? -1 : 1;
        const float step = Dodge * Clock::FrameTime();
        racer.aside += Clamp(side * Verge - line - racer.aside, -step, step);
    }
}

/// Upgrades are bought until the race starts, and then the rivals read their level.
void RivalPace::Prepare() {
    const auto* race = GameplayAnimController::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if (!race || !upgrades) return;
    // Where the player gets faster in whole levels only, he is to gain on them with every purchase all the same.
    const float bought = upgrades->AvgUpgradesLvl();
    const float unshown = race->everyUpgradeCounts ? 0 : Unshown * (float(RoundToInt(bought)) - bought);
    auto* levels = LevelSelectController::Instance();
    const float roadLevel = level + everyRound * float(levels ? levels->TotalLoopCount() : 0);
    for (const Rival& rival : rivals)
        if (rival.racer)
            rival.racer->speedUpgradeLevel =
                rival.level + roadLevel + unshown * HighestRivalLevel / float(std::max(race->maxUpgrade, 1));
}

void RivalPace::Fight() {
    const auto* race = GameplayAnimController::Instance();
    if (!race || !race->isPlayingAnim) return;
    for (Rival& rival : rivals)
        if (rival.racer && rival.racer->isPlayingAnim) {
            Drive(rival, *race);
            GiveWay(rival, *race);
        } else if (rival.racer && rival.racer->IsDestroyed() && rival.spare) {
            AwaitReturn(rival, *race);
        }
}

/// Behind the player and so far that he will hardly lose to it again.
void RivalPace::AwaitReturn(Rival& rival, const GameplayAnimController& race) const {
    const float metres = race.AnimDistance() / (race.AnimLength() - race.startTime);
    rival.gone += Clock::FrameTime();
    const bool isQuiet = !race.isInPitStopArea && !race.isInGameJumpActive;
    if (rival.gone < comesBack || !isQuiet || race.CurrentDistance() < Unseen ||
        race.CurrentNormalizedTime > LastReturn)
        return;
    OpponentGameplayAnimController& racer = *rival.racer;
    SceneObject* vehicle = Copy(rival.spare, racer.playerParent);
    vehicle->SetLocalPose({}, {});
    vehicle->SetActive(true);
    racer.ComeBack(race.startTime + race.CurrentTime - Unseen / metres);
    rival.gone = 0;
    rival.gap = -Unseen;
    rival.lead = -SetBack;
    rival.waits = respite;
}

/// Metres between a rival and the player in the last part of the race. The slower it is, the longer it keeps him
/// company.
float RivalPace::Apart(const Rival& rival) const {
    const float whole = std::abs(rival.lead);
    if (company <= 0) return whole;
    const auto slower = std::ranges::count_if(rivals, [&](const Rival& other) {
        const float speed = other.racer ? other.racer->gameplayTargetSpeed : 0;
        return speed > 0 && speed < rival.racer->gameplayTargetSpeed;
    });
    const bool isBest = slower + 1 >= std::ssize(rivals);
    if (isBest && sight <= 0) return whole;  // its time is there to be beaten
    const float reach = isBest ? sight : company * std::pow(3.0f, float(slower));
    return reach * std::log1p(whole / reach);
}

/// Metres from the player to where a rival comes onto the road, now.
static float FirstLead(const OpponentGameplayAnimController& racer, const GameplayAnimController& race, float metres) {
    const float resumed = ReviveController::ItsRevive ? ReviveController::ReviveTime.Value() : 0;
    return metres * (racer.startTime + OpponentIndicatorController::GetReviveTime(racer.ObjectName()) - race.startTime -
                     std::max(race.CurrentTime, resumed));
}

int RivalPace::Gone() const {
    return int(std::ranges::count_if(rivals, [](const Rival& r) { return r.racer && r.racer->IsDestroyed(); }));
}

void RivalPace::Drive(Rival& rival, const GameplayAnimController& race) const {
    OpponentGameplayAnimController& racer = *rival.racer;
    const float metres = race.AnimDistance() / (race.AnimLength() - race.startTime);  // in a second of the clip
    const float before = std::exchange(rival.gap, racer.CurrentDistance() - race.CurrentDistance());
    if (!std::exchange(rival.isOff, true)) rival.lead = FirstLead(racer, race, metres);

    const float usual = race.gameplayTargetSpeed, own = racer.gameplayTargetSpeed;
    if (racer.isInPitStopArea || race.isInPitStopArea) {  // all stop there, one after the other
        rival.lead += rival.gap - before;
        return;
    }
    // All have to get up to speed: nobody gains by the player's start.
    rival.hasStarted |= race.gameplayAnimSpeed >= UpToSpeed * usual;
    rival.lead += metres * Clock::FrameTime() * (own - (rival.hasStarted ? race.gameplayAnimSpeed : usual));
    if (racer.canUseFakeStartTime()) return;
    const float part = race.CurrentNormalizedTime, truth = InverseLerp(Halfway, OwnTime, part);
    const float whole = std::abs(rival.lead);
    float apart = together * std::log1p(whole / together);
    const float near = (1 - std::cos(2 * Pi * float(rival.waves) * std::min(part / Halfway, 1.0f))) / 2;
    const bool attacks = attack > 0 && rival.lead < 0 && rival.waves > 1;
    apart -= (attacks ? apart + attack : std::min(swing, apart)) * near;
    float wanted = Lerp(apart, Apart(rival), truth) * Sign(rival.lead);

    // A place that the player has won is his for a while.
    rival.waits = before > 0 && rival.gap <= 0 ? respite : rival.waits - Clock::FrameTime();
    if (rival.waits > 0 && truth <= 0) wanted = std::min(wanted, -Behind);
    const float even = Lerp(usual, own, truth);
    // Between the player and the camera the picture's edge would cut it off: there it doesn't linger.
    if (wanted < 0 && !(attacks && near > 0.5f)) wanted = std::min(wanted, -hidden);
    const bool isCutOff = rival.gap < 0 && rival.gap > -hidden && wanted <= -hidden;
    float speed = even + (isCutOff ? 3 : 1) * quickness * (wanted - rival.gap) / metres;
    if (rival.gap < Behind && truth <= 0) {  // quickly up to the player, then slowly past
        const float far = std::max(-rival.gap - 3 * Behind, 0.0f);
        speed = std::min(speed, usual + (passing + quickness * far) / metres);
    }
    racer.currentGameplayTargetSpeed = Clamp(speed, (1 - effort) * own, (1 + effort) * own);
    racer.isGameplaySpeedChanging = true;
}

/// Side by side they fight for longer than in a crash.
void RivalPace::GiveWay(const Rival& rival, const GameplayAnimController& race) const {
    OpponentGameplayAnimController& racer = *rival.racer;
    if (!racer.playerObject || !race.playerObject) return;
    // The fewer are left, the better they look out: with all of them gone the player would race alone.
    const float care = 1 + 0.4f * float(Gone());
    float wanted = 0;
    if (racer.isInPitStopArea) {  // the boxes lie in the middle
        wanted = racer.aside - racer.playerObject->LocalPosition().x;
    } else if (rival.gap > -Near && rival.gap < watch) {
        const float player = race.playerObject->LocalPosition().x, own = racer.playerObject->LocalPosition().x;
        const float line = own - racer.aside;
        const float side = own < player ? -1 : 1;
        if (side * (line - player) < care * room) wanted = Clamp(player + side * care * room, -Edge, Edge) - line;
    }
    const bool isBest = std::ranges::none_of(rivals, [&](const Rival& other) {
        return other.racer && other.racer->gameplayTargetSpeed > racer.gameplayTargetSpeed;
    });
    const bool isStartled = !isBest && rival.gap > 0 && race.gameplayAnimSpeed > Shot * race.gameplayTargetSpeed;
    const float step = care * care * care * nimble * (isStartled ? Startled : isBest ? Wary : 1) * Clock::FrameTime();
    racer.aside += Clamp(wanted - racer.aside, -step, step);
}

DESCRIBE(RivalPace, Component) {
    FIELDS(level, everyRound, together, swing, attack, quickness, effort, passing, respite, room, watch, nimble,
           company, sight, hidden, comesBack);
}
