#include "sdk/tester_menu/inspector/BasicInspectorFoldout.h"

#include "engine/core/Describe.h"
#include "engine/scene/MissingComponent.h"
#include "engine/text/Format.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/inspector/ComponentEditor.h"

using namespace engine;

namespace Quorvane::TesterGUI::Inspector {

void BasicInspectorFoldout::FillContent(IElementFactory& factory) {
    if (typeid(*this) == typeid(BasicInspectorFoldout))
        factory.AddLabel("This foldout allows you to enable/disable game objects, but can be extended for other uses");
    const std::vector<SceneRef> scenes = Scenes::Open();
    if (scenes.size() == 1) return HandleScene(factory, Scenes::Active());
    for (const SceneRef& scene : scenes) HandleScene(factory.AddSubFactory(scene.Name()), scene);
}

void BasicInspectorFoldout::HandleScene(IElementFactory& factory, const SceneRef& scene) {
    for (SceneObject* root : scene.Roots()) AddSceneObject(factory, *root);
}

void BasicInspectorFoldout::AddSceneObject(IElementFactory& factory, SceneObject& object) {
    const std::string count = object.ChildCount() > 0 ? Format("({0})", object.ChildCount()) : "";
    HandleSceneObject(factory.AddSubFactory(object.name + " " + count), object);
}

void BasicInspectorFoldout::HandleSceneObject(IElementFactory& factory, SceneObject& object) {
    factory.Foldout()->changed.Subscribe([this, &factory, shown = Ref<SceneObject>(&object)](bool, bool isOpen) {
        if (isOpen && shown && factory.Content()->Count() == 0) FillSceneObject(factory, *shown);
    });
}

void BasicInspectorFoldout::FillSceneObject(IElementFactory& factory, SceneObject& object) {
    factory.AddToggle("SceneObject Active:", object.IsActiveSelf(), [changed = Ref<SceneObject>(&object)](bool on) {
        if (changed) changed->SetActive(on);
    });

    Components components{&object};
    components.insert(components.end(), object.Components().begin(), object.Components().end());
    HandleComponents(
        ComponentsInSubFoldout() ? factory.AddSubFactory(Format("[Components ({0})]", components.size())) : factory,
        components);

    if (object.ChildCount() == 0) return;
    if (!ChildrenInSubFoldout()) factory.AddLabel("Children:");
    IElementFactory& children =
        ChildrenInSubFoldout() ? factory.AddSubFactory(Format("[Children ({0})]", object.ChildCount())) : factory;
    for (SceneObject* child : object.Children()) AddSceneObject(children, *child);
}

void BasicInspectorFoldout::HandleComponents(IElementFactory& factory, const Components& components) {
    for (Object* component : components) {
        try {
            if (IsMissing(*component))
                factory.AddLabel(MissingText);
            else
                HandleComponent(factory.AddSubFactory("[" + component->GetType().name + "]"), *component);
        } catch (const std::exception& error) {
            Log::InfoFormat("[{0}] Exception trying to draw a component foldout {1} ", ClassName(), error.what());
        }
    }
}

void BasicInspectorFoldout::HandleComponent(IElementFactory& factory, Object& component) {
    ComponentEditor::AddFields(factory, component);
    ComponentEditor::AddMethods(factory, component);
}

bool BasicInspectorFoldout::IsMissing(const Object& component) {
    return dynamic_cast<const MissingComponent*>(&component) != nullptr;
}

std::string BasicInspectorFoldout::ClassName() const {
    return Types::Of(typeid(*this)).name;
}

DESCRIBE(BasicInspectorFoldout, ITesterGUIFoldout) {
    MARK(DefaultVisibilityAttribute{false});
}

}  // namespace Quorvane::TesterGUI::Inspector
