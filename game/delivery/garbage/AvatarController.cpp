/*
 * Turns experience into levels and levels into strength, and keeps level and experience in the
 * settings store. The setters hold the level at 1 or more and the experience at 0 or more, then
 * redraw the panel; those that take experience first run LevelUp, which spends it on levels.
 * Strength is not stored but worked out from the level on request. Of the methods that change the
 * level, EnsureMinimumLevel alone saves by itself; after the others SaveAvatarDataToPrefs must be
 * called for the change to last.
 */
#include "game/delivery/garbage/AvatarController.h"

#include <algorithm>
#include <cmath>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

using namespace engine;

static constexpr int MostLevelsAtOnce = 1001;

void AvatarController::OnCreate() {
    SceneSingleton::OnCreate();
    if (instance.Get() != this) Log::Warning("There is more than one AvatarController in the scene.");
    currentAvatarLevel = std::max(1, currentAvatarLevel);
    currentLevelXp = std::max(0.0f, currentLevelXp);
    // Loading ends in SetLevelAndXp, which levels up and draws the panel itself, so the steps
    // below are for the values set in the scene.
    if (autoLoadOnStart) return LoadAvatarDataFromPrefs();
    LevelUp();
    UpdateAvatarUI(true);
}

// Level and experience

void AvatarController::SetCurrentAvatarLevel(int level) {
    // The experience within the level is kept as it is; no levels are gained from it here.
    currentAvatarLevel = std::max(1, level);
    currentLevelXp = std::max(0.0f, currentLevelXp);
    UpdateAvatarUI(false);
}

void AvatarController::SetCurrentLevelXp(float xp) {
    currentLevelXp = std::max(0.0f, xp);
    LevelUp();
    UpdateAvatarUI(false);
}

void AvatarController::AddXp(float xpToAdd) {
    if (xpToAdd > 0) SetCurrentLevelXp(currentLevelXp + xpToAdd);
}

void AvatarController::AddLevel(int levelsToAdd) {
    if (levelsToAdd > 0) SetCurrentAvatarLevel(currentAvatarLevel + levelsToAdd);
}

void AvatarController::EnsureMinimumLevel(int minimumLevel) {
    if (currentAvatarLevel >= minimumLevel) return;
    SetCurrentAvatarLevel(minimumLevel);
    SaveAvatarDataToPrefs();
}

void AvatarController::SetLevelAndXp(int level, float xp) {
    currentAvatarLevel = std::max(1, level);
    currentLevelXp = std::max(0.0f, xp);
    LevelUp();
    UpdateAvatarUI(true);
}

// Pays for one level after another, with the price rising on the way. With the default prices, 250
// at level 1 pays 100 and then 115, which leaves 35 at level 3. MostLevelsAtOnce bounds the loop
// when the experience is huge against the price.
void AvatarController::LevelUp() {
    for (int levels = 0; currentLevelXp >= GetXpRequiredForNextLevel();) {
        currentLevelXp -= GetXpRequiredForNextLevel();
        ++currentAvatarLevel;
        if (++levels == MostLevelsAtOnce) return Log::Error("AvatarController: Level up loop safety break.");
    }
}

// Grows by the multiplier with each level: 100, 115, 132.25 by default. The floor of 1 keeps
// LevelUp moving forward and the division in GetProgressToNextLevel01 away from zero.
float AvatarController::GetXpRequiredForNextLevel() const {
    const float growth = std::max(1.0f, xpRequirementMultiplier);
    return std::max(1.0f, baseXpToNextLevel * std::pow(growth, float(currentAvatarLevel - 1)));
}

float AvatarController::GetProgressToNextLevel01() const {
    return Clamp01(currentLevelXp / GetXpRequiredForNextLevel());
}

// Strength

int AvatarController::GetStrengthFromLevel(int level) const {
    if (maxCapacity < 2) return maxCapacity;
    // Climbs until the level fits into the band. By default the bands end at levels 2, 5 and 9, so
    // level 5 gives strength 2 and level 6 gives 3.
    int strength = 1;
    while (strength < maxCapacity && level > GetMaxLevelForStrength(strength)) ++strength;
    return strength;
}

int AvatarController::GetMinLevelForStrength(int strength) const {
    const int wanted = std::min(strength, maxCapacity);
    return wanted <= 1 ? 1 : GetMaxLevelForStrength(wanted - 1) + 1;
}

int AvatarController::GetMaxLevelForStrength(int strength) const {
    const int bands = std::max(1, std::min(strength, maxCapacity));
    const int first = std::max(1, firstStrengthLevelLength), increase = std::max(0, strengthLevelLengthIncrease);
    // Sum of the band lengths up to this strength. For strength 3 with a first length of 2 and an
    // increase of 1: 3 * 2 + 1 * 3 = 9, which is 2 + 3 + 4.
    return bands * first + increase * (bands * (bands - 1) / 2);
}

int AvatarController::GetNextStrengthRequiredLevel() const {
    return IsStrengthHighest() ? -1 : GetMinLevelForStrength(GetCurrentGuyCapacity() + 1);
}

float AvatarController::GetProgressToNextStrength01() const {
    if (IsStrengthHighest()) return 1;
    const int from = GetMinLevelForStrength(GetCurrentGuyCapacity()), to = GetNextStrengthRequiredLevel();
    // Levels gone within the band: by default strength 2 starts at 3 and strength 3 at 6, so level
    // 4 gives 1/3. Bands are at least one level long, so the divisor is not zero.
    return Clamp01(float(currentAvatarLevel - from) / float(to - from));
}

// Store

void AvatarController::SaveAvatarDataToPrefs() const {
    SettingsStore::SetInt(GetPrefsKey(LevelPrefsKey), currentAvatarLevel);
    SettingsStore::SetFloat(GetPrefsKey(XpPrefsKey), currentLevelXp);
    if (forcePrefsSave) SettingsStore::Save();
}

void AvatarController::LoadAvatarDataFromPrefs() {
    // A missing key falls back to the present value, so with nothing stored the level and
    // experience set in the scene stand.
    SetLevelAndXp(SettingsStore::GetInt(GetPrefsKey(LevelPrefsKey), currentAvatarLevel),
                  SettingsStore::GetFloat(GetPrefsKey(XpPrefsKey), currentLevelXp));
}

bool AvatarController::HasSavedAvatarData() const {
    return SettingsStore::Has(GetPrefsKey(LevelPrefsKey)) || SettingsStore::Has(GetPrefsKey(XpPrefsKey));
}

void AvatarController::DeleteAvatarDataFromPrefs() const {
    SettingsStore::Delete(GetPrefsKey(LevelPrefsKey));
    SettingsStore::Delete(GetPrefsKey(XpPrefsKey));
    if (forcePrefsSave) SettingsStore::Save();
}

DESCRIBE(AvatarController, Component) {
    FIELDS(currentAvatarLevel, currentLevelXp, maxCapacity, autoLoadOnStart, prefsKeyPrefix, forcePrefsSave,
           baseXpToNextLevel, xpRequirementMultiplier, maxLevelProgressFill, firstStrengthLevelLength,
           strengthLevelLengthIncrease, animateFillBars, fillAnimationDuration, fillAnimationCurve,
           resetNextLevelBarOnLevelUp, resetNextStrengthBarOnStrengthUp, fullBarHoldDuration, avatarLevelTxt,
           strengthTxt, levelXpTxt, nextStrengthProgressTxt, strengthBarChunksParent, toNextStrengthProgressImage,
           toNextLevelProgressImage, levelTotalProgressImage);
}
