#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Firebase {

/// Sends an analytics event.
class FirebaseSDKFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "FirebaseSDK"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;

    /// With a parameter of each kind; nothing happens without the analytics.
    static void LogTestEvent();
};

}  // namespace Quorvane::Firebase
