#pragma once
#include <vector>

#include "engine/scene/Scenes.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI::Inspector {

/// The open scenes as a tree: objects with their components, and all public fields and actions of these. A section is
/// built when it is first opened and stays as it is from then on.
class BasicInspectorFoldout : public ITesterGUIFoldout {
public:
    /// Of one scene object. The first is the object itself: it holds its own pose.
    using Components = std::vector<engine::Object*>;

    std::string Name() const override { return "Basic Inspector"; }
    virtual bool ComponentsInSubFoldout() const { return true; }
    virtual bool ChildrenInSubFoldout() const { return true; }

    void FillContent(IElementFactory& factory) override;
    virtual void HandleScene(IElementFactory& factory, const engine::SceneRef& scene);
    /// `factory` fills the object's own section.
    virtual void HandleSceneObject(IElementFactory& factory, engine::SceneObject& object);
    virtual void HandleComponent(IElementFactory& factory, engine::Object& component);
    virtual void HandleComponents(IElementFactory& factory, const Components& components);

protected:
    /// A component whose class the program doesn't know.
    static bool IsMissing(const engine::Object& component);
    static constexpr const char* MissingText = "[Script missing]";
    /// For log lines.
    std::string ClassName() const;

private:
    void AddSceneObject(IElementFactory& factory, engine::SceneObject& object);
    void FillSceneObject(IElementFactory& factory, engine::SceneObject& object);
};

}  // namespace Quorvane::TesterGUI::Inspector
