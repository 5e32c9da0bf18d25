#pragma once
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"

namespace GameCore::Utils {

/// Loads one template by resource path while the game goes on and places a copy of it under a parent.
class TemplateLoader : public engine::Component {
public:
    using CompletedAction = std::function<void(engine::SceneObject*)>;
    using FailAction = std::function<void()>;

    std::string templatePath;
    engine::Ref<engine::SceneObject> templateParent;  ///< none: the own object

    bool IsLoading = false;
    bool IsLoaded = false;  ///< finished, with or without an object
    engine::Ref<engine::SceneObject> LoadedObject;
    engine::Event<engine::SceneObject*> OnCopied;  ///< the copy lives already, a frame before it is handed over

    virtual std::string TemplatePath() const { return templatePath; }
    engine::SceneObject* TemplateParent();
    void SetTemplateParent(engine::SceneObject* parent) { templateParent = parent; }

    void Load() { Load(nullptr, nullptr); }
    /// Ignored while loading and once loaded: the actions are dropped then. Handlers of objects fit as actions.
    void Load(CompletedAction onCompleted, FailAction onFail = nullptr);
    /// Also stops a load under way; no action runs.
    void Unload();
    /// 0..1
    float LoadingProgress() const { return IsLoaded ? 1 : 0; }

    void OnUpdate() override;

private:
    DESCRIBED;
    void TakeResult();
    void Report();

    bool waitForCallAction = false;
    CompletedAction onCompletedAction;
    FailAction onFailAction;
    engine::Task<engine::Ref<engine::SceneObject>> resourceRequest;
};

}  // namespace GameCore::Utils
