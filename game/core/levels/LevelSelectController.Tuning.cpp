/*
 * Answers questions about the tuning of levels. Most getters return a field of the selected entry
 * as it stands. The boost and coin multipliers may be overridden by remote lists, which are read
 * on first use and written straight into levelParameters, so later calls find the new numbers in
 * the table. Forced vehicle names are copied once into a list that has the order of the levels.
 */
#include "game/core/levels/LevelSelectController.h"
#include "engine/device/Device.h"
#include "engine/storage/SmallLetters.h"
#include "engine/text/Parse.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/services/bridge/RemoteValue.h"

using namespace engine;

Curve LevelSelectController::DefaultFovCurve() {
    // Falls from 140 at 0 through 120 at 0.6 to 90 at 1.
    return Curve({{0, 140, 0, 0, 0.33f, 0.66f, true},
                  {0.6f, 120, -85, -85, 0.25f, 0.33f, true},
                  {1, 90, -20, 0, 0.5f, 0.33f, true}});
}

// Multipliers that remote values override

float LevelSelectController::LevelSettings::BoostMultiplierPerLevel() const {
    // Must come before the return, since it may overwrite the field of this very entry. A copy of
    // the settings made earlier keeps its old number.
    if (auto* levels = Instance()) levels->ReadLevelSettingsRemoteValues();
    return boostMultiplierPerLevel;
}

float LevelSelectController::LevelSettings::CoinBonusMultiplierPerLevel() const {
    if (auto* levels = Instance()) levels->ReadLevelSettingsRemoteValues();
    return coinBonusMultiplierPerLevel;
}

static std::vector<std::string> RemoteList(const std::string& key) {
    return Utils::RemoteValue::GetSplitParameters(';', key, "", "");
}

static bool IsTestDevice() {
    const std::string name = SmallLetters(Device::facts.deviceName);
    // A fragment anywhere in the name is enough, in any case: "test" matches "My Test Phone".
    return std::ranges::any_of(RemoteList("_GAME_LEVEL_SETTINGS_DEVICES_TEST"), [&](const std::string& fragment) {
        return name.find(SmallLetters(fragment)) != std::string::npos;
    });
}

void LevelSelectController::ReadLevelSettingsRemoteValues() {
    if (readLevelSettingsRemoteValuesState) return;
    // Set before reading, so the lists are read once for each controller; remote values that
    // arrive later are not picked up.
    readLevelSettingsRemoteValuesState = true;
    // Test devices read lists of their own, under the same keys with "_TEST" at the end.
    const std::string end = IsTestDevice() ? "_TEST" : "";
    ReadMultipliers("_GAME_LEVEL_SETTINGS_BOOST_MULTIPLIER_PERCENTAGES" + end, &LevelSettings::boostMultiplierPerLevel);
    ReadMultipliers("_GAME_LEVEL_SETTINGS_COINS_MULTIPLIER_PERCENTAGES" + end,
                    &LevelSettings::coinBonusMultiplierPerLevel);
}

/// All of the list or, when an entry is no number, nothing.
void LevelSelectController::ReadMultipliers(const std::string& key, float LevelSettings::*multiplier) {
    // Collected apart from the table, which is not touched until the last entry has been parsed.
    // "150;80" gives 1.5 and 0.8 to the first two levels, and the others keep their numbers.
    std::vector<float> values;
    for (const std::string& entry : RemoteList(key)) {
        // Entries beyond the number of levels are not even parsed, so a bad one there does no
        // harm.
        if (int(values.size()) == LevelCount()) break;
        const auto percent = ParseNumber<float>(entry);
        if (!percent) return;
        values.push_back(*percent / 100);
    }
    for (size_t i = 0; i < values.size(); ++i) levelParameters[i].*multiplier = values[i];
}

// Forced vehicles

const std::vector<std::string>& LevelSelectController::ForcedVehicleNames() {
    // One name is added for each level, empty ones too, so that a position in the list is a level
    // index.
    if (_fvn.empty())
        for (const LevelSettings& level : levelParameters) _fvn.push_back(level.forcedHero);
    return _fvn;
}

std::string LevelSelectController::GetForcedVehicleNameByLevel(int index) {
    const auto& names = ForcedVehicleNames();
    // An index outside the list gets the same answer as a level that forces no vehicle.
    return index >= 0 && index < int(names.size()) ? names[index] : "";
}

bool LevelSelectController::IsForcedVehicle() {
    // A vehicle forced on level 0 makes this true on every level.
    return !levelParameters.at(0).forcedHero.empty() || !CurrentSelectedLevel().forcedHero.empty();
}

// Answers of the selected entry of the table, also in the live-ops scene

float LevelSelectController::GetUpBoostScaleFactor() {
    return SelectedEntry().upBoostScaleFactor;
}
Sprite* LevelSelectController::GetCurrentLevelSprite() {
    return SelectedEntry().sprite;
}
bool LevelSelectController::IsCarLightsEnabled() {
    return SelectedEntry().enableCarLights;
}
bool LevelSelectController::MovingTarget() {
    return SelectedEntry().movingTarget;
}
bool LevelSelectController::UseCameraFovTargetCurve() {
    return SelectedEntry().useFovTargetCurve;
}
Curve LevelSelectController::CameraFovTargetCurve() {
    return SelectedEntry().fovTargetCurve;
}
bool LevelSelectController::UseInputAngularVelocity() {
    return SelectedEntry().useInputAngularVelocity;
}
float LevelSelectController::InputAngularVelocitySpeed() {
    return SelectedEntry().inputAngularVelocitySpeed;
}
float LevelSelectController::InputAngularVelocityLimit() {
    return SelectedEntry().inputAngularVelocityLimit;
}
float LevelSelectController::InputMaxRot() {
    return SelectedEntry().inputMaxRot;
}

Sprite* LevelSelectController::GetNextLevelSprite() {
    int next = CurrentSelectedLevelIndex() + 1;
    // With 10 looping levels, level 9 is followed by 10 % 10 = 0 and the first picture is shown.
    // Looping needs at least one level in the table. Without it, an index past the end finds no
    // entry and gets the coming-soon picture.
    if (loopLevels) next %= LevelCount();
    const LevelSettings* level = Entry(next);
    return level ? level->sprite : comingSoonSprite;
}

float LevelSelectController::RotateAfterFreezeFactor() {
    const LevelSettings& level = CurrentSelectedLevel();
    auto* roster = NewCarCounterManager::Instance();
    // The wide factor needs both the level's consent and a wide vehicle; without a roster the
    // normal one applies.
    const bool isWide = level.useWideRotateAfterFreezeFactor && roster && roster->ItsWideVehicle();
    return isWide ? level.wideRotateAfterFreezeFactor : level.rotateAfterFreezeFactor;
}
