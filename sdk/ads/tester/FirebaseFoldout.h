#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI::TQSDK {

/// Tries analytics and remote values, and shows the calls that a game would write.
class FirebaseFoldout : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Firebase"; }
    void FillContent(IElementFactory& factory) override;
};

}  // namespace Quorvane::TesterGUI::TQSDK
