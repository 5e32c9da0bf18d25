#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI {

/// A slider for each parameter that the open scenes offer.
class CustomParameters : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Custom Params"; }
    void FillContent(IElementFactory& factory) override;
};

}  // namespace Quorvane::TesterGUI
