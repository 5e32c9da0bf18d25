#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI::TQSDK {

/// Ads by way of the entrance that older games use. Nothing is shown while ads are switched off there.
class TQSDKAdsTesterGUI : public ITesterGUIFoldout {
public:
    static constexpr const char* DefaultPlacementIdentifier = "default";

    std::string Name() const override { return "Advertisements TQSDK"; }
    void FillContent(IElementFactory& factory) override;
};

}  // namespace Quorvane::TesterGUI::TQSDK
