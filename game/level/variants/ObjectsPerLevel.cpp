/*
 * Switches objects and colours by level, and particle colours and the slide sound by ground. A
 * loaded level goes through RefreshObjectsPerLevel to each set of the list; a ground goes through
 * SetCustomParticles, which blends the component's own groups at once or over time. The level is
 * applied first and the ground again after it, as both may write to the same particle systems. No
 * ground is accepted before OnCreate has set canUseCustomParticles.
 */
#include "game/level/variants/ObjectsPerLevel.h"

#include "engine/storage/SmallLetters.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

// Starting and stopping the routine go by this name, so both must use the same one.
static constexpr const char* ChangeParticlesColorCorName = "ChangeParticlesColorCor";

void ObjectsPerLevel::OnCreate() {
    canUseCustomParticles = true;
    for (ParticlesColorParams& group : particlesColorParams) group.Init();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &ObjectsPerLevel::LevelLoaded);
    if (auto* game = GameManager::Instance()) game->OnGameplayStart.Subscribe(this, &ObjectsPerLevel::GameplayStarted);
}

void ObjectsPerLevel::OnStart() {
    auto* levels = LevelSelectController::Instance();
    // Covers a level that was loaded before OnCreate subscribed to the event.
    if (levels && levels->IsLevelLoaded) RefreshObjectsPerLevel(levels->CurrentLevelSettings().sceneName);
}

void ObjectsPerLevel::OnGameplayStartInvoke() {
    for (const ParticlesColorParams& group : particlesColorParams) group.TryPlayParticlesOnGameplayStart();
}

// The level

void ObjectsPerLevel::RefreshObjectsPerLevel(const std::string& levelName) {
    const std::string level = SmallLetters(levelName);
    // Sets run in list order, so for an object named in two of them the later set decides.
    for (LevelObjectParameters& set : objectsPerLevel) set.RefreshObjects(level);
    // Forced, because the ground is the same as before and the call would otherwise return early.
    if (enabledCustomParticles != ParticleCustomTypeEnum::NONE)
        SetCustomParticles(enabledCustomParticles, false, 0, true);
}

bool ObjectsPerLevel::LevelObjectParameters::IsFor(const std::string& level) const {
    const auto isIt = [&level](const std::string& name) { return SmallLetters(name) == level; };
    return isIt(activeOnLevel) || std::ranges::any_of(additionalActiveLevels, isIt);
}

void ObjectsPerLevel::LevelObjectParameters::RefreshObjects(const std::string& currentLevel) {
    const bool isActive = IsFor(currentLevel);
    SetAllActive(enableObjects, isActive);
    SetAllActive(disableObjects, !isActive);
    for (ParticlesColorParams& group : particlesColorParams) group.RefreshPartciles(isActive);
    if (isActive) OnEnableEvent.Raise();
}

// The ground

void ObjectsPerLevel::SetCustomParticles(ParticleCustomTypeEnum particleCustomType, bool revert,
                                         float durationChangeTime, bool force) {
    const ParticleCustomTypeEnum now = revert ? ParticleCustomTypeEnum::NONE : particleCustomType;
    if (!canUseCustomParticles || (now == enabledCustomParticles && !force)) return;
    const ParticleCustomTypeEnum before = std::exchange(enabledCustomParticles, now);
    const bool isOn = now != ParticleCustomTypeEnum::NONE;
    // When a ground is left, the change has to name the old one: a revert on SAND gives {SAND,
    // false}, and SAND's colours are blended away.
    const ChangeParticleStruct change{isOn ? now : before, isOn, durationChangeTime};
    // A change still running would go on writing its colours over the new ones.
    StopRoutine(ChangeParticlesColorCorName);
    // The direct path also keeps a duration of 0 out of the division in the routine.
    if (durationChangeTime > 0.001f)
        StartRoutine(ChangeParticlesColorCor(change), ChangeParticlesColorCorName);
    else
        Blend(change, 1);
}

void ObjectsPerLevel::Blend(const ChangeParticleStruct& change, float share) {
    for (ParticlesColorParams& group : particlesColorParams)
        group.RefreshPartcilesForEnum(change._state, change._particleCustomType, share);
}

// Takes the change by value, because the caller's local is gone when the routine resumes.
Routine ObjectsPerLevel::ChangeParticlesColorCor(ChangeParticleStruct change) {
    const double start = Clock::Time();
    float share = 0;
    while (share < 1) {
        share = float((Clock::Time() - start) / change._durationChangeTime);
        Blend(change, share);
        co_await EndOfFrame();
    }
    // The last share can overshoot, as 0.52 s of 0.5 s gives 1.04, so the change is finished with
    // exactly 1.
    Blend(change, 1);
}

void ObjectsPerLevel::DisableCustomParticles() {
    if (!canUseCustomParticles) return;
    // Blocks SetCustomSound as well. Level changes still switch objects, but no longer put a
    // ground's colours on again.
    canUseCustomParticles = false;
    StopRoutine(ChangeParticlesColorCorName);
}

void ObjectsPerLevel::SetCustomSound(SfxManager::ClipType clipType, float clipVolume, bool revert,
                                     float durationChangeTime) {
    if (!canUseCustomParticles || itsOpponent) return;
    if (PlayerAnimController* rider = FindRider())
        rider->SwitchSlideClip(clipType, clipVolume, revert, durationChangeTime);
}

// Looks below this object first, then below the current vehicle. Only a found rider is kept, so
// after a miss the next call searches again.
PlayerAnimController* ObjectsPerLevel::FindRider() {
    if (!pac) pac = Below<PlayerAnimController>();
    if (const RearWheelDrive* vehicle = CurrentVehicle(); vehicle && !pac) pac = vehicle->Below<PlayerAnimController>();
    return pac;
}

ENUM(ObjectsPerLevel::ParticleCustomTypeEnum, NONE, GRAVEL, GRAVEL_AND_ASPHALT, SAND, SNOW, WATER, ICE, GRASS);
DESCRIBE(ObjectsPerLevel::ParticlesColorEnumParams) {
    FIELDS(particleCustomType, startColor, colorOverLifetime, additionalParticles);
}
DESCRIBE(ObjectsPerLevel::ParticlesColorParams) {
    FIELDS(playOnStart, startColor, colorOverLifetime, particles, trails, colorForEnums);
}
DESCRIBE(ObjectsPerLevel::LevelObjectParameters) {
    FIELDS(activeOnLevel, additionalActiveLevels, enableObjects, disableObjects, particlesColorParams, OnEnableEvent);
}
DESCRIBE(ObjectsPerLevel, Component) {
    FIELDS(objectsPerLevel, itsOpponent, particlesColorParams);
    OPERATIONS(DisableCustomParticles);
}
