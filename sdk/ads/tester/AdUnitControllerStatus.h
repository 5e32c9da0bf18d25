#pragma once
#include "sdk/ads/tester/AdUnitElement.h"

namespace Quorvane::Advertisements::TesterGUI {

/// The state of an ad unit, and its providers with buttons to use each by itself.
class AdUnitControllerStatus : public AdUnitElement {
public:
    /// `parent` may be null.
    AdUnitControllerStatus(const engine::Type& adResultType, Quorvane::TesterGUI::IElementFactory& factory,
                           engine::panels::Foldout* parent, bool startOpen);

    bool IsReady() const { return controller->IsReady(); }
    std::shared_ptr<engine::panels::Element> GetVisualElement() override { return content; }

private:
    static constexpr double statusRefreshTime = 100;  // milliseconds
    static constexpr float LabelOpacity = 0.7f;
    static constexpr engine::Color SelectedProviderColor{0.6f, 0.3f, 0.7f, 0.8f};

    using Provider = std::shared_ptr<IAdUnitProvider>;

    void AddProvider(Quorvane::TesterGUI::IElementFactory& factory, const Provider& provider);
    std::string StatusText() const;
    /// Its class without what all providers of the unit have in their names.
    std::string ShortNameOf(const Provider& provider) const;
    void Refresh();

    const std::string adUnitName;  ///< "Banner"
    std::shared_ptr<engine::panels::Foldout> content;
    std::shared_ptr<engine::panels::Label> controllerLabel;
    std::vector<std::pair<Provider, std::shared_ptr<engine::panels::Label>>> providerStatusLabels;
};

}  // namespace Quorvane::Advertisements::TesterGUI
