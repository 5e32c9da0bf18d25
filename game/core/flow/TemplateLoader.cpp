/*
 * Loads a template over several frames and hands a copy of it to the caller. Load starts a request
 * and enables the component, OnUpdate polls it through TakeResult, and a later update lets Report
 * run one of the two actions and disable the component again. IsLoading and waitForCallAction
 * choose the step of each update, so Report gets its turn only after TakeResult has cleared
 * IsLoading.
 */
#include "game/core/flow/TemplateLoader.h"

#include "engine/storage/Resources.h"

using namespace engine;

namespace GameCore::Utils {

SceneObject* TemplateLoader::TemplateParent() {
    if (!templateParent) templateParent = Host();
    return templateParent;
}

void TemplateLoader::Load(CompletedAction onCompleted, FailAction onFail) {
    if (IsLoaded || IsLoading) return;
    if (TemplatePath().empty()) {
        Log::Error("There isn't any object: ");
        if (onFail) onFail();
        return;
    }
    waitForCallAction = true;
    onCompletedAction = std::move(onCompleted);
    onFailAction = std::move(onFail);
    resourceRequest = Resources::FindLater<SceneObject>(TemplatePath());
    IsLoading = true;
    SetEnabled(true);
}

void TemplateLoader::Unload() {
    SetEnabled(false);
    IsLoading = IsLoaded = waitForCallAction = false;
    onCompletedAction = nullptr;
    onFailAction = nullptr;
    resourceRequest = {};
    if (LoadedObject) Destroy(LoadedObject);
    LoadedObject = nullptr;
}

void TemplateLoader::OnUpdate() {
    if (IsLoading)
        TakeResult();
    else if (waitForCallAction)
        Report();
}

void TemplateLoader::TakeResult() {
    if (!resourceRequest.IsDone()) return;
    IsLoading = false;
    IsLoaded = true;
    // A request that ends without an object still counts as loaded; LoadedObject then stays empty,
    // and by that Report picks the fail action.
    if (SceneObject* found = resourceRequest.Result()) LoadedObject = Copy(found, TemplateParent());
    resourceRequest = {};
    if (LoadedObject) OnCopied.Raise(LoadedObject);
}

/// One frame after the copy was made.
void TemplateLoader::Report() {
    SetEnabled(false);
    waitForCallAction = false;
    // The actions are moved into locals first, so a callback that calls Unload, which clears both
    // members, does not destroy the function that is running.
    const auto completed = std::exchange(onCompletedAction, nullptr);
    const auto failed = std::exchange(onFailAction, nullptr);
    if (LoadedObject) {
        if (completed) completed(LoadedObject);
    } else {
        if (failed) failed();
        // Clears IsLoaded, without which every later Load would return at once.
        Unload();
    }
}

DESCRIBE(TemplateLoader, Component) {
    FIELDS(templatePath, templateParent);
    OPERATION_AS(Load, static_cast<void (TemplateLoader::*)()>(&TemplateLoader::Load));
    OPERATIONS(Unload);
}

}  // namespace GameCore::Utils
