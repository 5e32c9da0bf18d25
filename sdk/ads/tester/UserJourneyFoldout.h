#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::UserJourney {

/// Who the user is for those who watch the ads shown.
class UserJourneyFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "User Journey"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::Advertisements::UserJourney
