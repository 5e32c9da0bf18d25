#pragma once
#include "sdk/tester_menu/inspector/IComponentFoldout.h"

/// The component panels that the inspector brings itself.
namespace Quorvane::TesterGUI::Inspector {

class CameraFoldout : public IComponentFoldout {
public:
    void FillComponent(IElementFactory& factory, engine::Object& component) override;
};

/// Position and scale of a scene object below its parent.
class TransformComponentFoldout : public IComponentFoldout {
public:
    void FillComponent(IElementFactory& factory, engine::Object& component) override;
};

}  // namespace Quorvane::TesterGUI::Inspector
