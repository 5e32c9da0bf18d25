#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The level, experience and strength of the collector, and the panel that shows them. Strength is the number of items
/// that can be carried; it grows in bands of levels, each longer than the one before.
class AvatarController : public Utils::SceneSingleton<AvatarController> {
public:
    static constexpr const char *LevelPrefsKey = "Level", *XpPrefsKey = "Xp";

    int currentAvatarLevel = 1;  ///< at least 1
    float currentLevelXp = 0;    ///< gathered within the level
    int maxCapacity = 10;        ///< the highest strength
    bool autoLoadOnStart = true;
    std::string prefsKeyPrefix = "Avatar_";
    bool forcePrefsSave = true;  ///< each save goes to the disk at once

    float baseXpToNextLevel = 100;  ///< from level 1 to level 2
    float xpRequirementMultiplier = 1.15f;
    float maxLevelProgressFill = 1;
    int firstStrengthLevelLength = 2;     ///< levels with strength 1
    int strengthLevelLengthIncrease = 1;  ///< of each further band

    bool animateFillBars = true;
    float fillAnimationDuration = 0.25f;  ///< seconds
    engine::Curve fillAnimationCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    // A bar that must drop fills up, holds and begins again from empty.
    bool resetNextLevelBarOnLevelUp = true, resetNextStrengthBarOnStrengthUp = true;
    float fullBarHoldDuration = 1;  ///< seconds

    engine::Ref<engine::UiText> avatarLevelTxt, strengthTxt, levelXpTxt, nextStrengthProgressTxt;
    engine::Ref<engine::SceneObject> strengthBarChunksParent;  ///< one child for each item of strength
    engine::Ref<engine::UiImage> toNextStrengthProgressImage, toNextLevelProgressImage, levelTotalProgressImage;

    int CurrentAvatarLevel() const { return currentAvatarLevel; }
    void SetCurrentAvatarLevel(int level);
    float CurrentLevelXp() const { return currentLevelXp; }
    void SetCurrentLevelXp(float xp);
    void AddXp(float xpToAdd);
    void AddLevel(int levelsToAdd);
    /// Saves when it raises the level.
    void EnsureMinimumLevel(int minimumLevel);
    void SetLevelAndXp(int level, float xp);

    void SaveAvatarDataToPrefs() const;
    void LoadAvatarDataFromPrefs();
    bool HasSavedAvatarData() const;
    void DeleteAvatarDataFromPrefs() const;
    std::string GetPrefsKey(std::string_view key) const { return prefsKeyPrefix + std::string(key); }

    int GetCurrentGuyCapacity() const { return GetStrengthFromLevel(currentAvatarLevel); }
    int GetStrengthFromLevel(int level) const;
    int GetMinLevelForStrength(int strength) const;
    int GetMaxLevelForStrength(int strength) const;
    /// -1 at the highest strength.
    int GetNextStrengthRequiredLevel() const;
    float GetXpRequiredForNextLevel() const;
    float GetProgressToNextLevel01() const;
    float GetProgressToNextStrength01() const;

    void UpdateAvatarUI(bool forceInstant);

    void OnCreate() override;

private:
    void LevelUp();
    bool IsStrengthHighest() const { return GetCurrentGuyCapacity() >= maxCapacity; }
    void ShowTexts() const;
    void ShowStrengthChunks();
    void SetBar(engine::UiImage* image, engine::RoutineHandle& animation, float target, bool restartsWhenLower,
                bool atOnce);
    engine::Routine FillBar(engine::Ref<engine::UiImage> image, float target);
    engine::Routine FillUpAndRestart(engine::Ref<engine::UiImage> image, float target);

    std::vector<engine::Ref<engine::SceneObject>> strengthChunksImages;
    engine::RoutineHandle levelAnimation, strengthAnimation, totalAnimation;
};
