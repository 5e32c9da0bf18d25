/*
 * Declares the section that lists the ad units and owns their panels.
 */
#pragma once
#include "sdk/ads/tester/AdUnitElement.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::TesterGUI {

/// All ad units.
class AdvertisementsFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Advertisements Tester"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;

private:
    // Keeps the panels alive: their button handlers point to them, and their late callbacks do
    // nothing once they are gone.
    std::vector<std::shared_ptr<Quorvane::TesterGUI::Advertisements::IVisualElement>> subElements;
};

}  // namespace Quorvane::Advertisements::TesterGUI
