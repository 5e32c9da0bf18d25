/*
 * Computes currentParameters, the values a vehicle runs with, from the stored upgrade levels.
 * UpdateCurrentCarParameters sets the speed limit and then takes one of three ways by edition:
 * curves over each track's level, the same curves over the mean level, or blends between parameter
 * records. Each way writes only its own fields, so the others keep what they held. It has to run
 * again whenever a level, the loaded scene level or the selected car changes.
 */
#include <limits>

#include "game/characters/runner_race/CorvalloManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/vehicles/triggers/SpeedLimitPerLevel.h"

using namespace engine;

static constexpr EditionSet TunedByMeanLevel =
    ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::RacingGroup | EditionSet{Edition11, Edition17, Edition33};

float CarParameterManager::GetStartTimeScale() const {
    // Comes before the live ops check, so a scene with this controller starts at normal speed even
    // during live ops.
    if (MathMultiplierController::IsInstanceExists()) return 1;
    return GameManager::liveOps ? LiveOpsManager::liveOpsTimeScale() : currentParameters.startTimeScale;
}

void CarParameterManager::UpdateCurrentCarParameters() {
    const int engine = EngineLevelReadyToUse(), tires = BoostLevelReadyToUse();
    // Taken from the player's own engine level before the branches, so the live ops levels used in
    // TuneByRecords don't affect it.
    currentParameters.speedLimit = SpeedLimitPerLevel::TryOverrideSpeedLimit(GetSpeedLimitValue(engine));
    // Only this branch remaps whole levels; TuneByMeanLevel gets the plain mean, so engine 3 and
    // tires 6 give 4.5.
    if (ProjectTypeHelper::Is({Edition04, Edition06}))
        TuneByCurves(RemappedLevel(engine), RemappedLevel(tires));
    else if (ProjectTypeHelper::Is(TunedByMeanLevel))
        TuneByMeanLevel(float(engine + tires) / 2);
    else
        TuneByRecords(engine, tires);
}

void CarParameterManager::TuneByCurves(float engine, float tires) {
    currentParameters.speedAcceleratioForce = parameterSpeedAccelerationCurve.Evaluate(engine);
    currentParameters.startTimeScale = timeScaleCurve.Evaluate(engine);
    currentParameters.flyingBoost = parameterFlyingForceCurve.Evaluate(tires);
    currentParameters.maxUpVelocity = parameterMaxUpVelocityCurve.Evaluate(tires);
    // The coins depend on the offline earnings level alone, whichever levels were passed in.
    currentParameters.coinsMultiplier = parameterCoinsMultiplierCurve.Evaluate(float(offlineEarningUpgradeIndex()));
}

void CarParameterManager::TuneByMeanLevel(float level) {
    if (ProjectTypeHelper::Is({Edition11})) level = Clamp(level, 0.0f, HighestLevelThatCounts());
    // Must run before the rarity bonus below: it writes coinsMultiplier afresh, so repeated
    // updates don't multiply the bonus again. An earningsPercent of 20 makes the multiplier 1.2
    // times as large.
    TuneByCurves(level, level);
    if (!ProjectTypeHelper::Is({Edition42})) return;
    auto* race = CorvalloManager::Instance();
    auto* roster = NewCarCounterManager::Instance();
    if (race && roster)
        currentParameters.coinsMultiplier *=
            1 + float(race->GetRarityAdvantage(roster->SelectedCarID()).earningsPercent) / 100;
}

/// On the first two levels more upgrades don't help.
float CarParameterManager::HighestLevelThatCounts() {
    // Without a controller the level counts as 0, which means no cap.
    const auto* levels = LevelSelectController::Instance();
    const int level = levels ? levels->TotalLevelID() : 0;
    return level == 1 ? 4 : level == 2 ? 7 : std::numeric_limits<float>::max();
}

float CarParameterManager::Remapped(float share) const {
    return useFakeParametersFrom0To100Curve ? fakeParametersFrom0To100Curve.Evaluate(share) : share;
}

float CarParameterManager::RemappedLevel(int level) const {
    // The curve covers shares from 0 to 1, so levels above 100 bypass it. Level 40 is looked up at
    // 0.4; a curve value of 0.55 makes it count as level 55.
    if (!useFakeParametersFrom0To100Curve || level > 100) return float(level);
    return float(RoundToInt(100 * Remapped(float(level) / 100)));
}

namespace {
/// A place between two records: up to level 100 between the lowest and the middle one, beyond up to the highest.
struct Between {
    // References, not copies: the records must outlive this object, which holds for fields of the
    // manager within one call.
    const CarParameterManager::CarParameters &from, &to;
    float share;

    // Takes a pointer to member, so one pair of records and one share serve several fields.
    float operator()(float CarParameterManager::CarParameters::*value) const {
        return Lerp(from.*value, to.*value, share);
    }
};
}  // namespace

void CarParameterManager::TuneByRecords(int engine, int tires) {
    auto* liveOps = GameManager::liveOps ? LiveOpsManager::Instance() : nullptr;
    // Live ops replaces the engine and tires levels but not the bonus level. The levels are read
    // after InitMissions has run, and the lambdas below see the replaced ones.
    if (liveOps) {
        liveOps->InitMissions(false);
        engine = liveOps->currentParameters.engineUpgrade;
        tires = liveOps->currentParameters.boostUpgrade;
    }
    const int bonus = offlineEarningUpgradeIndex();
    // Above 100 the given share is ignored: level 150 lies halfway between maxParameters and
    // max200Parameters.
    const auto blend = [&](int level, float shareTo100) {
        return level <= 100 ? Between{minParameters, maxParameters, shareTo100}
                            : Between{maxParameters, max200Parameters, float(level - 100) / 100};
    };
    // With averaging on, both tracks get the same share, measured in engine steps: engine 30 and
    // tires 50 with 100 steps give 0.4. Which records are blended still depends on each track's
    // own level.
    const auto share = [&](int level, int steps) {
        return Remapped(useAvgParametersFrom0To100Curve ? float(engine + tires) / 2 / float(engineUpgradeSteps)
                                                        : float(level) / float(steps));
    };
    const Between byEngine = blend(engine, share(engine, engineUpgradeSteps));
    const Between byTires = blend(tires, share(tires, tiresUpgradeSteps));
    // The bonus share is neither averaged nor passed through the remapping curve.
    const Between byBonus = blend(bonus, float(bonus) / float(offlineEarningsUpgradeSteps));

    CarParameters& now = currentParameters;
    now.torque = byEngine(&CarParameters::torque);
    now.jumpBoost = byEngine(&CarParameters::jumpBoost);
    now.accelerationBoost = byEngine(&CarParameters::accelerationBoost);
    // Read from its curve at the plain engine level, without averaging or remapping.
    now.startTimeScale = timeScaleCurve.Evaluate(float(engine));
    now.frictionSlip = byTires(&CarParameters::frictionSlip);
    now.frictionValue = byTires(&CarParameters::frictionValue);
    now.flyingBoost = byTires(&CarParameters::flyingBoost);
    now.flyingBoostTime = byTires(&CarParameters::flyingBoostTime);
    now.coinsMultiplier = byBonus(&CarParameters::coinsMultiplier);
}
