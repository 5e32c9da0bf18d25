#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Facebook {

/// Every step of the social network by hand.
class FacebookFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Facebook"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::Facebook
