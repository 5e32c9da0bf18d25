#pragma once
#include "sdk/ads/mediation/MediationInitializer.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::Mediation {

/// Loads and shows the ads of the mediation one by one.
class MediationDebugFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return std::string(MediationInitializer::MediationName) + " Debug"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;

    /// Controls for the ads that the unit has now; nothing when it has none from the mediation.
    static void BuildAdUnit(const engine::Type& adResultType, Quorvane::TesterGUI::IElementFactory& factory);

private:
    static void FillContentInternal(Quorvane::TesterGUI::IElementFactory& factory);
};

}  // namespace Quorvane::Advertisements::Mediation
