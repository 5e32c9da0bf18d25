#pragma once
#include "sdk/ads/mediation/MediationInitializer.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::Mediation {

/// The mediation's identifiers, networks and own test pages.
class MediationFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return MediationInitializer::MediationName; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::Advertisements::Mediation
