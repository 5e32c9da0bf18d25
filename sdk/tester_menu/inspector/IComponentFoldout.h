#pragma once
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Inspector {

/// A panel for the components of one class in the inspector.
class IComponentFoldout {
public:
    virtual ~IComponentFoldout() = default;

    /// A new panel for each component; the factory fills a new section. For the pose of a scene object, `component` is
    /// the object itself. Handlers keep a `Ref` to it: it may be destroyed while its section is shown.
    virtual void FillComponent(IElementFactory& factory, engine::Object& component) = 0;
};

}  // namespace Quorvane::TesterGUI::Inspector
