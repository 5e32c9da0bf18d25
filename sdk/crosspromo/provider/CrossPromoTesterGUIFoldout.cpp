/*
 * Builds a test panel that shows cross-promotion ads and checks whether they are available.
 * FillContent has to run first, since it stores the panel and the service that the buttons use
 * later. What the ads report is brought to the main thread by ListenTo and written out by Note.
 */
#include "sdk/crosspromo/provider/CrossPromoTesterGUIFoldout.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Format;
using Quorvane::CrossPromo::AdUnit;
using Quorvane::CrossPromo::CrossPromoConfigNode;
using Quorvane::TesterGUI::IElementFactory;

namespace Quorvane::Advertisements::CrossPromoProvider {

static std::string NameOf(AdUnit unit) {
    switch (unit) {
        case AdUnit::Banner:
            return "Banner";
        case AdUnit::Interstitial:
            return "Interstitial";
        case AdUnit::Rewarded:
            return "Rewarded";
        case AdUnit::MoreGames:
            return "More Games";
        default:
            return "Unknown";
    }
}

void CrossPromoTesterGUIFoldout::FillContent(IElementFactory& factory) {
    panel = &factory;
    service = Core::GetService<CrossPromo::CrossPromoService>();
    AddPlacements(factory);

    // The helper borrows the factory and is used only within this call. The button's own callback
    // outlives it and therefore copies the unit.
    const auto addShow = [&](AdUnit unit) { factory.AddButton("Show " + NameOf(unit), [this, unit] { Show(unit); }); };
    factory.AddLabel("Show ads");
    addShow(AdUnit::Rewarded);
    addShow(AdUnit::Interstitial);
    // The banner has its own pair of buttons because it must be remembered to be hidden again.
    factory.AddButton("Show Banner", [this] { ShowBanner(); });
    factory.AddButton("Hide Banner", [this] { HideBanner(); });
    addShow(AdUnit::MoreGames);

    factory.AddLabel("Check availability");
    for (const AdUnit unit : {AdUnit::Rewarded, AdUnit::Interstitial, AdUnit::Banner, AdUnit::MoreGames})
        factory.AddButton("Check " + NameOf(unit) + " Availability", [this, unit] { CheckAvailability(unit); });
}

void CrossPromoTesterGUIFoldout::AddPlacements(IElementFactory& factory) {
    const auto node = Core::Config()->GetConfigNode<CrossPromoConfigNode>(CrossPromoConfigNode::ConfigKey);
    // With one additional queue named "a", the list is "default", the offline queue and "a".
    std::vector<std::string> choices{"default", CrossPromoConfigNode::OfflineQueueName};
    choices.insert(choices.end(), node->additionalQueues.begin(), node->additionalQueues.end());
    factory.AddLabel("Placement");
    // The choice is kept in a member, so it outlasts a refill of the panel and is handed in as the
    // present value.
    factory.AddDropdownField(
        "", [this](const std::string& chosen) { placement = chosen; }, choices, placement);
}

void CrossPromoTesterGUIFoldout::Show(AdUnit unit) {
    const auto ad = service->GetAd(unit, placement);
    if (!ad) return Note(NameOf(unit) + ": no ad");
    // Listening starts before Show, so that an event raised during that call is noted too.
    ListenTo(*ad, NameOf(unit));
    ad->Show();
}

void CrossPromoTesterGUIFoldout::ShowBanner() {
    banner = service->GetAd(AdUnit::Banner);  // of its default placement, whatever is chosen
    if (!banner) return Note("No banner");
    ListenTo(*banner, "Banner");
    banner->Show();
}

void CrossPromoTesterGUIFoldout::HideBanner() {
    banner ? banner->Hide() : Note("No Banner");
}

void CrossPromoTesterGUIFoldout::CheckAvailability(AdUnit unit) {
    // Asks for the chosen placement, for banners as well, so with another one than the default
    // chosen the answer does not speak for the Show Banner button.
    Note(Format("[CrossPromo] {0} available? {1}", NameOf(unit), service->IsAdAvailable(unit, placement)));
}

void CrossPromoTesterGUIFoldout::ListenTo(CrossPromo::IAd& ad, const std::string& name) {
    // The text is put together when subscribing, for example "[CrossPromoTesterGUI] Rewarded
    // Shown", because the name may no longer exist when the event comes.
    const auto note = [&](engine::Event<>& event, const char* what) {
        // Pages report on a thread of their own.
        event.Subscribe([self = engine::Ref(this), text = Format("{0} {1} {2}", Tag, name, what)] {
            // The foldout may disappear between the event and this call, so it is checked on the
            // main thread, right before use.
            Utility::ThreadUtility::ExecuteOnMainThread([self, text] {
                if (self) self->Note(text);
            });
        });
    };
    note(ad.Shown, "Shown");
    note(ad.ShowFailed, "ShowFailed");
    note(ad.Hidden, "Hidden");
    note(ad.Clicked, "Clicked");
}

void CrossPromoTesterGUIFoldout::Note(const std::string& text) {
    // The panel may be closed by the time an ad reports; the log gets the line either way.
    if (panel) panel->AddLabel(text);
    Log::Info(text);
}

DESCRIBE(CrossPromoTesterGUIFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Advertisements::CrossPromoProvider
