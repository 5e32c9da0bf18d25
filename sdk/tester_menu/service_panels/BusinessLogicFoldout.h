#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::BusinessLogic::TesterGUIFoldouts {

/// What the trackers of revenue have reported, and events to try them with.
class BusinessLogicFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Business Logic"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::BusinessLogic::TesterGUIFoldouts
