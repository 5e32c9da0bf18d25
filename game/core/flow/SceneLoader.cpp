/*
 * Loads a scene, waits a frame and reports its root objects or a failure to the caller. There is
 * one slot for name and callbacks, so a new request replaces the previous one. A direct load
 * starts the check at once, an asynchronous one is polled in OnUpdate until it is done.
 */
#include "game/core/flow/SceneLoader.h"

using namespace engine;

namespace GameCore::Utils {

SceneLoader* SceneLoader::Instance() {
    if (!instance) instance = FindFirst<SceneLoader>();
    if (!instance) {
        // None in the open scenes: the new object is kept across loads, as a replacing load would
        // otherwise destroy it together with the waiting check.
        SceneObject* object = SceneObject::Create("SceneLoader");
        instance = object->Add<SceneLoader>();
        Scenes::Keep(object);
    }
    return instance;
}

void SceneLoader::Remember(const std::string& name, SuccessAction onSuccess, FailAction onFail) {
    sceneName = name;
    actionOnSuccess = std::move(onSuccess);
    actionOnFail = std::move(onFail);
}

void SceneLoader::LoadScene(const std::string& name, SuccessAction onSuccess, FailAction onFail, bool additive) {
    Remember(name, std::move(onSuccess), std::move(onFail));
    Scenes::Load(name, additive ? Mode::Add : Mode::Replace);
    StartCheck();
}

void SceneLoader::LoadSceneAsync(const std::string& name, SuccessAction onSuccess, FailAction onFail, bool additive) {
    Remember(name, std::move(onSuccess), std::move(onFail));
    asyncOperation = Scenes::Load(name, additive ? Mode::Add : Mode::Replace);
    SetEnabled(true);
}

void SceneLoader::OnUpdate() {
    // Updates run only for an asynchronous load; the first one without an operation switches them
    // off.
    if (!asyncOperation) return SetEnabled(false);
    if (!asyncOperation->IsDone()) return;
    asyncOperation.reset();
    StartCheck();
}

/// One that still waits would report to whoever asked last.
void SceneLoader::StartCheck() {
    StopRoutine(CheckSceneCorutineName);
    StartRoutine(CheckSceneCorutine(), CheckSceneCorutineName);
}

Routine SceneLoader::CheckSceneCorutine() {
    co_await NextFrame();
    const std::vector<SceneObject*> roots = Scenes::Find(sceneName).Roots();
    if (roots.empty()) {
        // Cleared before the callback, so LoadedScene is already empty inside it and
        // UnloadCurrentScene then does nothing.
        sceneName.clear();
        if (actionOnFail) actionOnFail();
    } else if (actionOnSuccess) {
        actionOnSuccess(roots);
    }
}

void SceneLoader::UnloadCurrentScene() {
    if (!sceneName.empty()) Scenes::Close(sceneName);
}

void SceneLoader::ReloadApplication() {
    const std::string name = Scenes::Active().Name();
    if (!name.empty()) Scenes::Load(name);
}

DESCRIBE(SceneLoader, Component) {}

}  // namespace GameCore::Utils
