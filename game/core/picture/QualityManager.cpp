/*
 * Chooses between high and low quality and passes the choice to the store, the engine's settings,
 * the listed objects and two events. The first value comes from the store, or from the device's
 * system, memory and speed if nothing is stored. It goes through SetHqEnabled, as does each later
 * switch. A static copy answers where no manager has applied a value.
 */
#include "game/core/picture/QualityManager.h"

#include "engine/device/Device.h"
#include "engine/render/Quality.h"
#include "engine/render/Render.h"
#include "engine/render/SceneLook.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Parse.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

/// Shadow resolutions of the engine's setting.
enum ShadowResolution { LowShadows, MediumShadows, HighShadows, VeryHighShadows };

QualityManager* QualityManager::Instance() {
    if (!instance) {
        instance = FindFirst<QualityManager>();
        if (instance) instance->Init();
    }
    return instance;
}

void QualityManager::Init() {
    // The flag is set before the work, because HqEnabled, asked from inside it, can find this
    // manager through Instance() and call Init again.
    if (std::exchange(initialized, true)) return;
    // The default is worked out before the store is asked, so a forced device hides its button
    // even when a value is stored.
    SetHqEnabled(SettingsStore::GetInt("hqEnabled", DefaultQualityLevel()) == 1);
}

bool QualityManager::HqEnabled() {
    const QualityManager* manager = Instance();
    return manager && manager->hqEnabledValue >= 0 ? manager->hqEnabledValue == 1 : HqEnabledStatic.Value();
}

int QualityManager::DefaultQualityLevel() {
    if (AndroidForceHighQuality) {
        if (qualityButtonParent) qualityButtonParent->SetActive(false);
        return 1;
    }
    return IsAndroid12orAbove() && Device::facts.memoryMb > 4608 && !Render::IsSlow() ? 1 : 0;
}

void QualityManager::SetHqEnabled(bool on) {
    HqEnabledStatic = on;
    // The starting value -1 equals neither 0 nor 1, so the first call goes through in full; later
    // calls with the same value stop here and raise no event.
    if (hqEnabledValue == int(on)) return;
    hqEnabledValue = on;
    SettingsStore::SetInt("hqEnabled", on);
    Quality::level = int(on);
    // The first match wins: 6144 MB gives medium shadows, but a slow renderer gets low ones
    // whatever its memory.
    if (on)
        Quality::shadowResolution = int(Render::IsSlow() || IsAndroidWithRam4GB() ? LowShadows
                                        : IsAndroidWithRam6GB()                   ? MediumShadows
                                                                                  : VeryHighShadows);
    UpdateHqObject(on);
    QualityChangeEvent.Raise(on);
    QualityLevelChangeEvent.Raise(on);
    if (disableFogIfLQ) UpdateFog();
}

void QualityManager::UpdateHqObject(bool state) {
    for (SceneObject* object : hqOnObjects)
        if (object) object->SetActive(state);
    for (SceneObject* object : hqOffObjects)
        if (object) object->SetActive(!state);
}

void QualityManager::UpdateFog() {
    LevelSelectController* levels = LevelSelectController::Instance();
    // Without a level controller the fog is off, even in high quality.
    SceneLook::Current().fog.on = HqEnabled() && levels && levels->CurrentSelectedLevel().fogSettings.use;
}

void QualityManager::SwitchHqEnabled() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    SetHqEnabled(!HqEnabled());
}

bool QualityManager::IsAndroidWithRam4GB() {
    return Device::facts.memoryMb < 4609;
}
bool QualityManager::IsAndroidWithRam6GB() {
    // This is also true for devices that pass the 4 GB check, so the smaller limit has to be asked
    // first.
    return Device::facts.memoryMb < 6913;
}

int QualityManager::AndroidLevelAPI() {
    // -1 means not asked yet and -999 asked without an answer, so the text is read and logged only
    // once.
    if (_androidLevelAPI != -1) return _androidLevelAPI;
    _androidLevelAPI = -999;
    const std::string& text = Device::facts.osText;
    if (const size_t at = text.find("API-"); at != std::string::npos) {
        if (const auto level = ParseWhole<int>(text.substr(at + 4, 3)))
            _androidLevelAPI = *level;
        else
            Log::Error("the operating system names no level after API-");
    }
    Log::Error("[ZENTOR] OperatingSystem: " + text + "\n [ZENTOR] Android API: " + std::to_string(_androidLevelAPI));
    return _androidLevelAPI;
}

DESCRIBE(QualityManager, Component) {
    FIELDS(AndroidForceHighQuality, qualityButtonParent, disableFogIfLQ, hqOnObjects, hqOffObjects);
    OPERATIONS(SwitchHqEnabled);
}
