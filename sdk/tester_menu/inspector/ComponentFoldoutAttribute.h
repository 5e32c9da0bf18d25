#pragma once
#include <typeinfo>

namespace Quorvane::TesterGUI::Inspector {

/// Mark of a component panel: it shows components of exactly this class. A panel may have several; derived panels
/// have them too.
///
///     DESCRIBE(EngineFoldout, IComponentFoldout) { MARK(ComponentFoldoutAttribute{&typeid(RearWheelDrive)}); }
struct ComponentFoldoutAttribute {
    const std::type_info* Type = nullptr;
    bool Overridable = false;  ///< steps back when another panel shows the same class
};

}  // namespace Quorvane::TesterGUI::Inspector
