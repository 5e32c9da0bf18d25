#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI {

/// Wipes what the app has stored, ends the app in several ways and restarts the SDK.
class CleanupFoldout : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Cleanup"; }
    void FillContent(IElementFactory& factory) override;
};

}  // namespace Quorvane::TesterGUI
