#pragma once
#include "sdk/ads/selectors/IPatternParameterProvider.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::Selectors {

/// By which rules the ad units choose between their sources, and where in their patterns they are.
class PatternSelectorFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout, public engine::Object {
public:
    bool showPlayerDefaults = true;  ///< off: without the patterns

    std::string Name() const override { return "Pattern Selector"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& panel) override;

private:
    using Factory = Quorvane::TesterGUI::IElementFactory;

    void Draw();
    void DrawRules(Factory& section, const IPatternParameterProvider& rules) const;
    static void DrawPlayer(Factory& section, const IPatternParameterProvider& rules,
                           const IPatternParameterProvider::Player& player, const std::string& pattern);
    void AddPurchaseSimulation();

    engine::Ref<Factory> factory;
};

}  // namespace Quorvane::Advertisements::Selectors
