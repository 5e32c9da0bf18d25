#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The high or low quality of the picture: the player's choice, with a default that fits the device.
class QualityManager : public engine::Component {
public:
    static inline engine::Static<engine::Event<bool>> QualityChangeEvent;      ///< high quality is on
    static inline engine::Static<engine::Event<int>> QualityLevelChangeEvent;  ///< 0 low, 1 high
    static inline engine::Static<bool> HqEnabledStatic{true};                  ///< the last value given

    bool AndroidForceHighQuality = false;  ///< always high, without a button
    engine::Ref<engine::SceneObject> qualityButtonParent;
    bool disableFogIfLQ = false;
    std::vector<engine::Ref<engine::SceneObject>> hqOnObjects, hqOffObjects;

    static QualityManager* Instance();
    /// Of the scene's manager; without one the last value given.
    static bool HqEnabled();
    void SetHqEnabled(bool on);
    int QualityLevelValue() { return HqEnabled() ? 1 : 0; }
    int DefaultQualityLevel();
    void SwitchHqEnabled();
    void UpdateHqObject(bool state);
    void UpdateFog();

    static bool IsAndroidWithRam4GB();
    static bool IsAndroidWithRam6GB();
    /// -999 when the device doesn't say; that counts as a new one.
    static int AndroidLevelAPI();
    static bool IsAndroid9orAbove() { return AndroidLevelAPI() == -999 || AndroidLevelAPI() > 27; }
    static bool IsAndroid12orAbove() { return AndroidLevelAPI() == -999 || AndroidLevelAPI() > 30; }

    void OnCreate() override { Init(); }

private:
    void Init();

    bool initialized = false;
    int hqEnabledValue = -1;  ///< -1 = not applied yet
    static inline engine::Static<engine::Ref<QualityManager>> instance;
    static inline engine::Static<int> _androidLevelAPI{-1};
};
