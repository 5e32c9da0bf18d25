/*
 * Shows the state of one ad unit and a row of controls for each of its providers. The constructor
 * builds the whole section once; after that timers renew the texts every 100 ms. Refresh handles
 * the title, the active provider and its highlight, while each provider has a timer of its own for
 * its status label.
 */
#include "sdk/ads/tester/AdUnitControllerStatus.h"

#include "engine/text/Format.h"
#include "sdk/ads/core/ClassName.h"

using engine::Format;
using engine::Ref;
using Quorvane::TesterGUI::IElementFactory;

namespace Quorvane::Advertisements::TesterGUI {

// Removes each occurrence of `piece`, searching from the start again after every cut. `piece` must
// not be empty, since find would then match at 0 forever.
static std::string Without(std::string text, const std::string& piece) {
    for (size_t at; (at = text.find(piece)) != std::string::npos;) text.erase(at, piece.size());
    return text;
}

/// "IBannerAdResult" becomes "Banner".
static std::string AdUnitNameOf(const engine::Type& adResultType) {
    const std::string name = Without(Without(adResultType.name, "Result"), "Ad");
    return name.starts_with('I') ? name.substr(1) : name;
}

AdUnitControllerStatus::AdUnitControllerStatus(const engine::Type& adResultType, IElementFactory& factory,
                                               engine::panels::Foldout* parent, bool startOpen)
    : AdUnitElement(adResultType), adUnitName(AdUnitNameOf(adResultType)) {
    // StatusText reads adUnitName and the controller, both of which are set before the constructor
    // body.
    IElementFactory& section = factory.GetSubFactory(StatusText());
    content = section.Foldout();
    content->SetValue(startOpen);
    if (parent) AttachToFoldoutWIthUpdates(*parent);
    controllerLabel = section.AddLabel("Controller status:");
    for (const Provider& provider : controller->Providers()) AddProvider(section, provider);
    // The timer can outlast this panel, so it holds a Ref and tests it before each call.
    section.ExecuteEvery(
        [self = Ref(this)] {
            if (self) self->Refresh();
        },
        statusRefreshTime);
    // With startOpen false this returns early, and the label keeps its first text until a tick
    // finds the section open.
    Refresh();
}

// The buttons call the provider directly and not through the controller, so one provider can be
// tried whichever is active. The lambdas share ownership of the provider and keep it alive as long
// as the controls.
void AdUnitControllerStatus::AddProvider(IElementFactory& factory, const Provider& provider) {
    constexpr const char* placement = "testergui";
    const auto name = factory.GetLabel(ShortNameOf(provider));
    name->style.opacity = LabelOpacity;
    providerStatusLabels.emplace_back(provider, name);

    IElementFactory& row = factory.AddRow();
    row.Add(name);
    row.AddButton("Prepare", [provider] { provider->Prepare(placement); });
    row.AddButton("Show", [provider] { provider->Show(placement); });

    const auto status = factory.AddLabel("Status: ");
    // Needs nothing from this object and does not look at `update`, so it goes on while Refresh
    // rests.
    const auto refresh = [provider, status] {
        status->text = Format("   Status: [{0}]\n   [Ready:{1}]", provider->State(), provider->IsReady());
    };
    factory.ExecuteEvery(refresh, statusRefreshTime, true);
}

std::string AdUnitControllerStatus::StatusText() const {
    return Format("Controller Status {0} {1}", adUnitName, IsReady() ? " Ready" : "");
}

// For the unit "Banner", a class named "FooBannerProvider" becomes "FooBanner" and then "Foo".
std::string AdUnitControllerStatus::ShortNameOf(const Provider& provider) const {
    return Without(Without(ClassName(provider), "Provider"), adUnitName);
}

void AdUnitControllerStatus::Refresh() {
    if (!update || !content->Value() || !controller) return;
    content->text = StatusText();
    const Provider current = controller->CurrentProvider();
    // All labels are set on each pass, so the highlight leaves the former provider when the active
    // one changes.
    for (const auto& [provider, label] : providerStatusLabels)
        label->style.background = provider == current ? SelectedProviderColor : engine::Color::Clear;
    controllerLabel->text = current ? Format("Active provider: [{0}]\n[Ready:{1}] [State:{2}]", ShortNameOf(current),
                                             IsReady(), controller->State())
                                    : Format("No active provider: [Null] [State:{0}]", controller->State());
}

}  // namespace Quorvane::Advertisements::TesterGUI
