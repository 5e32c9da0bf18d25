#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Privacy::Usercentrics::TesterGUIFoldouts {

/// Chooses how the consent platform shows its banner the next time, which then comes in any case.
class UsercentricsFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Usercentrics"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::Privacy::Usercentrics::TesterGUIFoldouts
