#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::RateMe {

/// Sends events to the network of short videos.
class TikTokAppEventsFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "TikTok App Events"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::RateMe
