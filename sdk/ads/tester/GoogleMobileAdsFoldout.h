#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::GoogleMobileAds::TesterGUIFoldout {

/// Opens the inspector of the network behind the ads inside the game's world.
class GoogleMobileAdsFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Google Mobile Ads"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::GoogleMobileAds::TesterGUIFoldout
