/*
 * Declares the section that joins an ad unit's buttons, log and status panel. The foldout is
 * shared with whoever displays it, while the status panel belongs to this object alone.
 */
#pragma once
#include "sdk/ads/tester/AdUnitControllerStatus.h"

namespace Quorvane::Advertisements::TesterGUI {

/// Prepares and shows one ad unit and logs what comes back.
class AdvertisementsControllerFoldout : public AdUnitElement {
public:
    // Throws through AdUnitElement when the unit has no controller, so callers check with
    // FindController first.
    AdvertisementsControllerFoldout(const engine::Type& adResultType, Quorvane::TesterGUI::IElementFactory& source,
                                    std::string nameString);

    std::shared_ptr<engine::panels::Element> GetVisualElement() override { return foldout; }

private:
    using Factory = Quorvane::TesterGUI::IElementFactory;

    void AddActions(Factory& factory, bool isAutoPrepared);
    void AddBannerActions(Factory& factory);
    void Show();
    void Prepare();
    void OnPrepare(bool isReady);
    void OnShowResult(const IAdResult& result);
    // Needs foldout and status to be set.
    void UpdateTitle(AdState);

    const std::string nameString;
    std::shared_ptr<engine::panels::Foldout> foldout;
    std::shared_ptr<Quorvane::TesterGUI::Foldouts::ILogFoldout> logPanel;
    // Its refresh timer holds only a Ref, so updates end when this is destroyed.
    std::unique_ptr<AdUnitControllerStatus> status;
};

}  // namespace Quorvane::Advertisements::TesterGUI
