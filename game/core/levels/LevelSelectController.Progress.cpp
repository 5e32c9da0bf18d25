/*
 * Keeps the player's progress in the settings store: unlocked levels, variants, stars and watched
 * videos. The current and the unlocked variant of the selected level are cached in _cvi and _uvi,
 * which LoadCurrentLevel resets because they belong to one level. UnlockNextLevelVariant moves
 * through the variants of a level and then on to the next level. Rewarded videos take two steps:
 * the level index is put in a member before the video is shown, and the success handler picks it
 * up from there.
 */
#include "game/core/levels/LevelSelectController.h"
#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/variants/LevelVariants.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

/// Progress is kept for each level under its stable id.
static std::string KeyOf(const char* name, const LevelSelectController::LevelSettings& level) {
    // The name "lu" and the id 7 give "lu7". Changing a name or a prefsID cuts the player off from
    // what is already stored.
    return name + std::to_string(level.prefsID);
}

static void RestartAttempts() {
    if (GameManager* game = GameManager::Instance()) game->SetAttemptsPerLevel(0);
}

// Unlocks

bool LevelSelectController::IsLevelUnlocked(int levelIndex) const {
    // Level 0 is open without a stored mark, so there is a level to fall back to.
    if (TEST_UNLOCK_ALL || levelIndex == 0 || DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD))
        return true;
    // Past the end of a table that does not loop, the last level answers: with 10 levels, index 10
    // is open when 9 is.
    if (levelIndex >= LevelCount() && !loopLevels) return IsLevelUnlocked(LevelCount() - 1);
    const LevelSettings* level = Entry(levelIndex);
    return level && SettingsStore::GetInt(KeyOf("lu", *level)) == 1;
}

bool LevelSelectController::UnlockLevel(int levelIndex) {
    const LevelSettings* level = Entry(levelIndex);
    // True is returned only for a fresh unlock. Where all levels count as open, as in a marketing
    // build, nothing is stored and no event is raised.
    if (!level || IsLevelUnlocked(levelIndex)) return false;
    SettingsStore::SetInt(KeyOf("lu", *level), 1);
    LevelUnlockedEvent.Raise(levelIndex, level->sceneName);
    return true;
}

bool LevelSelectController::UnlockNextLevel() {
    // The attempts go on counting when the next level was open already or does not exist.
    if (!UnlockLevel(CurrentSelectedLevelIndex() + 1)) return false;
    RestartAttempts();
    return true;
}

// Who leaves the game on the page of a won level goes on with the next one.

void LevelSelectController::PromiseNextLevel() {
    // The id is kept and not the index, so the promise still fits after the table has been
    // reordered.
    SettingsStore::SetInt(WonLevelKey, CurrentSelectedLevelPrefsID());
}

void LevelSelectController::KeepPromisedLevel() {
    // Has is asked first, so that a store without a promise is not taken for a win on some level.
    // An id that has left the table also ends in -1.
    const int won = SettingsStore::Has(WonLevelKey) ? LevelIndexByPrefsID(SettingsStore::GetInt(WonLevelKey)) : -1;
    if (won == -1) return;
    if (won != CurrentSelectedLevelIndex()) SelectForThisSceneOnly(won);  // a video had opened it
    SetCurrentLevel(won + 1);
}

/// What a loop or an older build left locked below the highest unlocked level.
void LevelSelectController::UnlockGaps() {
    if (DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD)) return;
    const int highest = HighestUnlockedLevel();
    // UnlockLevel passes over open levels, so with 0, 1 and 3 open only level 2 is written and
    // announced.
    for (int i = 0; i <= highest; ++i) UnlockLevel(i);
}

int LevelSelectController::HighestUnlockedLevel() const {
    // Searching from the top makes gaps below irrelevant. The search stops at 0 without asking; an
    // empty table gives -1.
    int highest = LevelCount() - 1;
    while (highest > 0 && !IsLevelUnlocked(highest)) --highest;
    return highest;
}

int LevelSelectController::LastUnlockedLevelIndex() {
    if (_luli == -1) _luli = HighestUnlockedLevel();
    return _luli;
}

bool LevelSelectController::IsAllUnlocked(bool includeVariants) {
    for (int i = 0; i < LevelCount(); ++i)
        if (!IsLevelUnlocked(i)) return false;
    LevelVariants* variants = includeVariants ? LevelVariants::Instance() : nullptr;
    // An index is compared with a count: with 3 variants, all are unlocked at index 2. Only the
    // variants of the selected level are looked at.
    return !variants || UnlockedVariantIndex() + 1 == variants->VariantCount();
}

void LevelSelectController::ClearAllUnlockedLevels() {
    // Starts at 1, since level 0 needs no mark.
    for (int i = 1; i < LevelCount(); ++i) SettingsStore::SetInt(KeyOf("lu", levelParameters[i]), 0);
    const auto* results = ResultScreenManager::Instance();
    if (!results || !results->nextLevel.useNextLevelProgressAnim) return;
    for (const LevelSettings& level : levelParameters) {
        SettingsStore::SetInt(KeyOf("currentVariantID_", level), 0);
        SettingsStore::SetInt(KeyOf("unlockedVariantID_", level), 0);
    }
}

// Variants

int LevelSelectController::CurrentVariantIndex() {
    // The test is against VariantUnread because -1 is the answer when there are no variants. That
    // answer is not cached, so a LevelVariants that appears later is still found.
    if (_cvi != VariantUnread) return _cvi;
    LevelVariants* variants = LevelVariants::Instance();
    if (!variants) return -1;
    if (CanSetRandomVariantAtReload) {
        // The flag is used up by one draw. The drawn variant lives in _cvi alone and leaves the
        // stored one as it was.
        CanSetRandomVariantAtReload = false;
        _cvi = Random::Shared().Range(0, variants->VariantCount());
    } else {
        _cvi = SettingsStore::GetInt(KeyOf("currentVariantID_", SelectedEntry()));
    }
    return _cvi;
}

void LevelSelectController::SetCurrentVariantIndex(int index) {
    if (index == CurrentVariantIndex()) return;
    _cvi = index;
    SettingsStore::SetInt(KeyOf("currentVariantID_", SelectedEntry()), index);
}

int LevelSelectController::UnlockedVariantIndex() {
    if (_uvi == -1) _uvi = SettingsStore::GetInt(KeyOf("unlockedVariantID_", SelectedEntry()));
    return _uvi;
}

void LevelSelectController::SetUnlockedVariantIndex(int index) {
    if (index == UnlockedVariantIndex()) return;
    _uvi = index;
    SettingsStore::SetInt(KeyOf("unlockedVariantID_", SelectedEntry()), index);
}

void LevelSelectController::SetNextVariantIndex() {
    auto* variants = LevelVariants::Instance();
    if (!variants || variants->VariantCount() == 0) return;
    // Wraps around: with 3 variants, 0, 1 and 2 are followed by 0.
    SetCurrentVariantIndex((CurrentVariantIndex() + 1) % variants->VariantCount());
}

// Goes one step on after a win and returns true only if that unlocked a new level. With 3
// variants, index 0 leads to 1 and 1 to 2; from 2 the next level is selected. Attempts restart on
// a change of level, not on a change of variant.
bool LevelSelectController::UnlockNextLevelVariant() {
    // With everything unlocked and no looping there is no next level, so a random one is picked.
    if (!loopLevels && IsAllUnlocked(true)) {
        RestartAttempts();
        SetRandomVariantAtReload = true;
        SetCurrentLevel(Random::Shared().Range(0, LevelCount()));
        return false;
    }
    auto* variants = LevelVariants::Instance();
    const int variant = CurrentVariantIndex() + 1;
    // Without a LevelVariants the current index is -1 and the next would be 0, hence the separate
    // test for null.
    if (!variants || variant >= variants->VariantCount()) {
        RestartAttempts();
        const int next = CurrentSelectedLevelIndex() + 1;
        const bool isNew = UnlockLevel(next);
        SetCurrentLevel(next);
        return isNew;
    }
    SetCurrentVariantIndex(variant);
    SetUnlockedVariantIndex(variant);
    return false;
}

// Stars

int LevelSelectController::GetReachedStars() {
    return SettingsStore::GetInt(KeyOf("ReachedStars_", SelectedEntry()));
}

int LevelSelectController::GetReachedStars(int levelIndex) const {
    const LevelSettings* level = Entry(levelIndex);
    return level ? SettingsStore::GetInt(KeyOf("ReachedStars_", *level)) : 0;
}

void LevelSelectController::SetReachedStars(int stars) {
    // Keeps the best result: after 3 stars, a run with 2 changes nothing.
    if (stars >= GetReachedStars()) SettingsStore::SetInt(KeyOf("ReachedStars_", SelectedEntry()), stars);
}

// Rewarded videos

bool LevelSelectController::CanTryLevelByVideo(int levelIndex) const {
    return !IsLevelUnlocked(levelIndex) && !IsLevelUnlockedTemporary(levelIndex);
}

bool LevelSelectController::IsLevelUnlockedTemporary(int levelIndex) const {
    return levelIndex >= 0 && levelIndex < int(videoTryAvailable.size()) && videoTryAvailable[levelIndex];
}

void LevelSelectController::TryLevelByVideo(int levelIndex) {
    // A level that does not exist, is open or already has its try gives -1, and then no video is
    // shown.
    trylevelIndex = Entry(levelIndex) && CanTryLevelByVideo(levelIndex) ? levelIndex : -1;
    if (trylevelIndex != -1)
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::try_level,
                                    Handler<>(this, &LevelSelectController::TryLevelByVideoSuccess),
                                    Handler<>(this, &LevelSelectController::CancelTryLevelByVideo));
}

void LevelSelectController::TryLevelByVideoSuccess() {
    // A success without a pending try is ignored.
    if (trylevelIndex == -1) return;
    videoTryAvailable[trylevelIndex] = true;
    EventManager::LogTryLevelForVideoEvent(trylevelIndex);
    // The selection must come before LoadCurrentLevel, which takes the scene from it.
    SelectForThisSceneOnly(trylevelIndex);
    HideBoard();
    LoadCurrentLevel();
    trylevelIndex = -1;
}

void LevelSelectController::UnlockLevelByVideo(int levelIndex, bool itsFromResultPage) {
    // The index is stored unchecked on purpose of the result page, which may ask for the one after
    // the last level; the success handler sorts that out.
    unlockLevelIndexByVideo = levelIndex;
    unlockLevelByVideoFromResultPage = itsFromResultPage;
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::unlock_level,
                                Handler<>(this, &LevelSelectController::UnlockLevelByVideoSuccess),
                                Handler<>(this, &LevelSelectController::CancelUnlockLevelByVideo));
}

void LevelSelectController::UnlockLevelByVideoSuccess() {
    // Taking the index out at once makes a repeated callback find -1 and do nothing.
    const int levelIndex = std::exchange(unlockLevelIndexByVideo, -1);
    const LevelSettings* level = Entry(levelIndex);
    if (!level) {  // after the last level there is nothing to unlock
        if (levelIndex != -1 && unlockLevelByVideoFromResultPage)
            ResultScreenManager::Instance()->ButtonNextLevelForVideoSuccess();
        return;
    }
    // Stored under a key of its own, apart from the "lu" mark that IsLevelUnlocked reads.
    VideoWasWatchedForLevelSuccess(levelIndex);
    EventManager::LogUnlockLevelForVideoEvent(levelIndex);
    LevelUnlockedByVideoEvent.Raise(levelIndex, level->sceneName);
    // The result page moves on by itself; from elsewhere the level is selected and loaded here.
    if (unlockLevelByVideoFromResultPage) return ResultScreenManager::Instance()->ButtonNextLevelForVideoSuccess();
    SetCurrentLevel(levelIndex);
    HideBoard();
    LoadCurrentLevel();
}

bool LevelSelectController::VideoWasWatchedForLevel(int levelIndex) const {
    const LevelSettings* level = Entry(levelIndex);
    return level && SettingsStore::GetInt(KeyOf("VideoWasWatchedForLevel_", *level)) == 1;
}

void LevelSelectController::VideoWasWatchedForLevelSuccess(int levelIndex) {
    if (const LevelSettings* level = Entry(levelIndex))
        SettingsStore::SetInt(KeyOf("VideoWasWatchedForLevel_", *level), 1);
}

int LevelSelectController::VideoIndexToUnlockLevel() {
    static constexpr int FirstByVideo = 4;
    if (!MultiProject::MultiProjectTypeConfig::ItsChineseBuild()) return -1;
    const int last = LastUnlockedLevelIndex();
    // If the last unlocked level is 2, the answer is 4. If it is 6, the answer is 6 until its
    // video has been watched and 7 afterwards.
    if (last < FirstByVideo) return FirstByVideo;
    return VideoWasWatchedForLevel(last) ? last + 1 : last;
}

bool LevelSelectController::CanShowVideoContentForUnlockNextLevel() {
    // If the video index is 4, the offer appears while level 3 is selected.
    return MultiProject::MultiProjectTypeConfig::ItsChineseBuild() &&
           CurrentSelectedLevelIndex() + 1 == VideoIndexToUnlockLevel();
}
