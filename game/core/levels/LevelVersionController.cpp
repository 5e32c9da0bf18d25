/*
 * Reads the selected level's levelVersion once, on creation, and uses it as an index into the
 * tables of each listed object and, if switched on, of the launch tuning. The LoadVersion methods
 * copy from the tables to the scene; SaveVersion and InitData copy the other way. Without a level
 * controller, version 0 is used.
 */
#include "game/core/levels/LevelVersionController.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/core/levels/LevelUpgrades.h"

using namespace engine;

void LevelVersionController::OnCreate() {
    LevelSelectController* levels = LevelSelectController::Instance();
    const int version = levels ? levels->CurrentSelectedLevel().levelVersion : 0;
    for (const LevelVersionObject& object : levelVersionObjects) object.LoadVersion(version);
    if (useLevelUpgradesVersionObject) levelUpgradesVersionObject.LoadVersion(version);
}

void LevelVersionController::LevelVersionObject::LoadVersion(int version) const {
    // A negative version turns into a huge unsigned index, so the range check below rejects it
    // too.
    const size_t index = version;
    if (!gObject || index >= versionPositions.size()) return;
    gObject->SetPosition(versionPositions[index]);
    // With three positions but two scales, version 2 moves the object and leaves its scale,
    // rotation and active state alone.
    if (index >= versionLocalScale.size()) return;
    gObject->SetLocalScale(versionLocalScale[index]);
    if (index >= versionEulerRotation.size()) return;
    gObject->SetAngles(versionEulerRotation[index]);
    if (index < versionActiveSelf.size()) gObject->SetActive(versionActiveSelf[index]);
}

void LevelVersionController::LevelVersionObject::PrepareTables(int version) {
    // Version 2 needs three entries. Tables only grow, so saved versions are kept; a new active
    // entry is 0, meaning inactive, until SaveVersion fills it.
    const auto grow = [count = size_t(version) + 1](auto& table) {
        if (table.size() < count) table.resize(count);
    };
    grow(versionActiveSelf);
    grow(versionPositions);
    grow(versionLocalScale);
    grow(versionEulerRotation);
}

// Needs gObject to be set and a version of 0 or more, as neither is checked here.
void LevelVersionController::LevelVersionObject::SaveVersion(int version) {
    PrepareTables(version);
    versionActiveSelf[version] = gObject->IsActiveSelf();
    versionPositions[version] = gObject->Position();
    versionLocalScale[version] = gObject->LocalScale();
    versionEulerRotation[version] = gObject->Angles();
}

void LevelVersionController::LevelUpgradesVersions::LoadVersion(int version) const {
    auto* upgrades = FindFirst<LevelUpgrades>();
    if (!upgrades) return Log::Error("[Dunmir] LevelUpgrades type object not found!");
    // at() throws when an entry is missing, so all four tables must cover each version in use once
    // this tuning is switched on.
    upgrades->minUpgradeLvl = minUpgradeLvl.at(version);
    upgrades->maxUpgradeLvl = maxUpgradeLvl.at(version);
    upgrades->startVelocityMin = startVelocityMin.at(version);
    upgrades->startVelocityMax = startVelocityMax.at(version);
}

void LevelVersionController::LevelUpgradesVersions::InitData() {
    const auto* upgrades = FindFirst<LevelUpgrades>();
    if (!upgrades) return;
    const auto fill = [](auto& table, const auto& value) {
        // Longer tables keep their tail: of five entries the first three are overwritten and the
        // last two stay.
        table.resize(std::max<size_t>(table.size(), 3));
        std::fill_n(table.begin(), 3, value);
    };
    fill(minUpgradeLvl, upgrades->minUpgradeLvl);
    fill(maxUpgradeLvl, upgrades->maxUpgradeLvl);
    fill(startVelocityMin, upgrades->startVelocityMin);
    fill(startVelocityMax, upgrades->startVelocityMax);
}

DESCRIBE(LevelVersionController::LevelVersionObject) {
    FIELDS(gObject, versionActiveSelf, versionPositions, versionLocalScale, versionEulerRotation);
}
DESCRIBE(LevelVersionController::LevelUpgradesVersions) {
    FIELDS(minUpgradeLvl, maxUpgradeLvl, startVelocityMin, startVelocityMax);
}
DESCRIBE(LevelVersionController, Component) {
    FIELDS(levelVersionObjects, useLevelUpgradesVersionObject, levelUpgradesVersionObject);
}
