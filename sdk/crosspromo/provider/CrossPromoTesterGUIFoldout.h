#pragma once
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Advertisements::CrossPromoProvider {

/// Shows ads of the cross-promotion straight from its service.
class CrossPromoTesterGUIFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout, public engine::Object {
public:
    static constexpr const char* Tag = "[CrossPromoTesterGUI]";

    std::string Name() const override { return "Cross-Promotion"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;

private:
    void AddPlacements(Quorvane::TesterGUI::IElementFactory& factory);

    void Show(CrossPromo::AdUnit unit);
    void ShowBanner();
    void HideBanner();
    void CheckAvailability(CrossPromo::AdUnit unit);
    /// Notes its events under the name.
    void ListenTo(CrossPromo::IAd& ad, const std::string& name);
    /// In the panel and in the log.
    void Note(const std::string& text);

    engine::Ref<Quorvane::TesterGUI::IElementFactory> panel;
    std::string placement = "default";
    engine::Ref<CrossPromo::CrossPromoService> service;
    std::shared_ptr<CrossPromo::IAd> banner;  ///< the last one shown from here; may be null
};

}  // namespace Quorvane::Advertisements::CrossPromoProvider
