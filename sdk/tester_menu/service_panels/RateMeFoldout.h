#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::RateMe {

/// Asks for a review in the store.
class RateMeFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Rate Me"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::RateMe
