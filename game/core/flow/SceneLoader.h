#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace GameCore::Utils {

/// Loads scenes and reports their root objects. Made on first use; it survives all scene loads.
class SceneLoader : public engine::Component {
public:
    using SuccessAction = std::function<void(const std::vector<engine::SceneObject*>& roots)>;
    using FailAction = std::function<void()>;

    static constexpr const char* CheckSceneCorutineName = "CheckSceneCorutine";

    static SceneLoader* Instance();

    /// In place of all open scenes, or beside them. A scene without root objects counts as failed.
    void LoadScene(const std::string& name, SuccessAction onSuccess, FailAction onFail, bool additive);
    void LoadSceneAsync(const std::string& name, SuccessAction onSuccess, FailAction onFail, bool additive);
    /// Asks for the scene loaded last to be closed.
    void UnloadCurrentScene();
    /// The scene asked for last; empty when it failed.
    const std::string& LoadedScene() const { return sceneName; }
    /// Loads the active scene anew in place of all others.
    static void ReloadApplication();

    void OnUpdate() override;

private:
    void Remember(const std::string& name, SuccessAction onSuccess, FailAction onFail);
    void StartCheck();
    engine::Routine CheckSceneCorutine();

    static inline engine::Static<engine::Ref<SceneLoader>> instance;

    std::string sceneName;
    std::optional<engine::SceneLoad> asyncOperation;
    SuccessAction actionOnSuccess;
    FailAction actionOnFail;
};

}  // namespace GameCore::Utils
