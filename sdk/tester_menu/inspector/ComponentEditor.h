#pragma once
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Inspector {

/// Controls for whatever the type registry knows of a component: its public fields, then a button for each operation
/// without arguments.
class ComponentEditor {
public:
    static void AddFields(IElementFactory& factory, engine::Object& component);
    static void AddMethods(IElementFactory& factory, engine::Object& component);
};

}  // namespace Quorvane::TesterGUI::Inspector
