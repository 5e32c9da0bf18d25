#pragma once
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Swaps objects of a level once the player has bought enough upgrades. Remote configuration may change how many.
class DisableObjectPerUpgrade : public engine::Component {
public:
    static constexpr const char* REMOTE_KEY_CONST = "_GAME_DISABLE_OBJECT_";

    std::string REMOTE_VALUE_KEY = "LEVEL_0";  ///< empty: no remote value
    int disableFromSumUpgrades = 4;            ///< engine and boost levels together
    std::vector<engine::Ref<engine::SceneObject>> objectsToDisable, objectsToEnable;

    void UpdateObjects();
    void UpgradeListener(int) { UpdateObjects(); }
    void TQPluginsInitialization();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Listen();
    void StopListening();

    static inline engine::Static<engine::Map<std::string, int>> remoteValues;  ///< read in this process, by key

    bool currentObjectState = true;  ///< still below
};
