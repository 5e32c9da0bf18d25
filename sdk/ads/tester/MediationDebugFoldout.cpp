/*
 * Gives hands-on controls for the mediation's ads. If the mediation is not initialized, the
 * section first shows a single button that starts it, and the callback then builds the real
 * content. That content has a part per ad unit, and in it a part per ad with its own buttons,
 * events log and polled flags. Handlers share ownership of the ads and providers they use.
 */
#include "sdk/ads/tester/MediationDebugFoldout.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/ads/mediation/MediationProviderBase.h"
#include "sdk/ads/tester/EventNotes.h"
#include "sdk/foundation/core/Core.h"

using engine::Ref;
using engine::Type;
using engine::Types;
using Quorvane::TesterGUI::IElementFactory;

namespace Quorvane::Advertisements::Mediation {

void MediationDebugFoldout::FillContent(IElementFactory& factory) {
    if (MediationInitializer::IsMediationInitialized()) return FillContentInternal(factory);
    // Made without a handler, because the handler needs the button itself to change its text.
    const auto ensure =
        factory.AddButton(engine::Format("Ensure {0} initialized", MediationInitializer::MediationName), {});
    // Takes the button as a raw pointer: a shared one inside its own click handler would keep the
    // button alive forever.
    ensure->clicked.Subscribe([&factory, ensure = ensure.get()] {
        ensure->text = "Initializing, wait";
        // Initializing may take longer than the panel lives, so the panel is held by a Ref and
        // tested before it is filled.
        MediationInitializer::EnsureMediationIsInitialized([panel = Ref(&factory)] {
            if (panel) FillContentInternal(*panel);
        });
    });
}

void MediationDebugFoldout::FillContentInternal(IElementFactory& factory) {
    // Removes the button that started the mediation before the ad units are added.
    factory.Clear();
    BuildAdUnit(Types::Of<IInterstitialAdResult>(), factory.AddSubFactory("Interstitials"));
    BuildAdUnit(Types::Of<IRewardedAdResult>(), factory.AddSubFactory("Rewardeds"));
    BuildAdUnit(Types::Of<IBannerAdResult>(), factory.AddSubFactory("Banners"));
    factory.AddLogFoldout("Logs");
}

static void AddStatus(IElementFactory& factory, const std::shared_ptr<IMediationAd>& ad) {
    // Pairs a label's format with the getter that fills it, so a new flag needs only one more row
    // in the table.
    struct Flag {
        const char* format;
        bool (IMediationAd::*read)() const;
    };
    static constexpr Flag flags[] = {{"Ready={0}", &IMediationAd::IsReady},
                                     {"Loading={0}", &IMediationAd::IsLoading},
                                     {"WasLoaded={0}", &IMediationAd::WasLoaded},
                                     {"Failed={0}", &IMediationAd::IsFailed},
                                     {"WasShown={0}", &IMediationAd::WasShown}};
    for (const Flag& flag : flags) {
        const auto label = factory.AddLabel("");
        // Unary * binds tighter than .*, so this calls the getter on the ad that the pointer
        // holds. `flag` is captured by copy, and with 200 ms between ticks each label is renewed
        // about five times a second.
        factory.ExecuteEvery([ad, label, flag] { label->text = engine::Format(flag.format, (*ad.*flag.read)()); }, 200);
    }
}

static void BuildAd(IElementFactory& factory, const std::shared_ptr<MediationProviderBase>& provider,
                    const std::shared_ptr<IMediationAd>& ad) {
    const auto log = factory.GetLogFoldout("Logs");
    // The notes write to this ad's own log, which the lambda keeps alive. They must be kept by
    // someone after this function returns, or the events would go unlogged.
    const auto notes =
        std::make_shared<TesterGUI::EventNotes>([log](const std::string& line) { log->LogIncoming(line); });
    notes->Add(ad->OnAdLoaded, "OnAdLoaded");
    notes->Add(ad->OnAdLoadFailed, "OnAdLoadFailed");
    notes->Add(ad->OnAdDisplayed, "OnAdDisplayed");
    notes->Add(ad->OnAdDisplayFailed, "OnAdDisplayFailed");
    notes->Add(ad->OnAdClicked, "OnAdClicked");
    notes->Add(ad->OnAdClosed, "OnAdClosed");

    factory.AddButton("Load Ad", [log, ad, notes] {  // the notes last as long as the controls
        log->LogSent("Load");
        ad->Load();
    });
    factory.AddButton("Show Ad", [log, ad] {
        log->LogSent("Show");
        ad->Show("test");
    });
    // Only banners can be hidden or destroyed by hand. Hiding goes to the ad itself, but
    // destroying goes through the manager, so that handler needs the provider too.
    if (const auto banner = std::dynamic_pointer_cast<IMediationBanner>(ad)) {
        factory.AddButton("Hide Ad", [banner] { banner->HideAd(); });
        factory.AddButton("Destroy A", [provider, ad] { provider->Manager().Destroy(ad); });
    }
    AddStatus(factory, ad);
    factory.Add(log->GetVisualElement());
}

// Returns the first provider that comes from the mediation and passes over others; null when there
// is none.
static std::shared_ptr<MediationProviderBase> FindProvider(const IAdUnitControllerBase& unit) {
    for (const auto& provider : unit.Providers())
        if (auto found = std::dynamic_pointer_cast<MediationProviderBase>(provider)) return found;
    return nullptr;
}

void MediationDebugFoldout::BuildAdUnit(const Type& adResultType, IElementFactory& factory) {
    auto* service = Core::GetService<IAdvertisementsService>();
    IAdUnitControllerBase* unit = service ? service->GetAdUnitController(adResultType) : nullptr;
    const auto provider = unit ? FindProvider(*unit) : nullptr;
    // Covers three cases at once: no service, no such unit, or a unit without a mediation
    // provider. The section then stays empty.
    if (!provider) return;
    // The list of ads is read once, so ads that the manager adds later appear only when the
    // section is built again.
    for (const auto& ad : provider->Manager().Ads()) BuildAd(factory.AddSubFactory(ad->AdUnitId()), provider, ad);
    // From here on the buttons act on the unit as a whole, through the manager or the controller,
    // and not on a single ad.
    factory.AddButton("LoadAll", [provider] { provider->Manager().LoadAll(); });
    factory.AddButton("Show", [provider] { provider->Manager().Show("Test"); });
    // Null for units that are not banners, which then get no Hide and Destroy. The handlers do not
    // test the Ref again.
    if (const Ref banner = dynamic_cast<IBannerController*>(unit)) {
        factory.AddButton("Hide", [banner] { banner->Hide(); });
        factory.AddButton("Destroy", [banner] { banner->Destroy(); });
    }
}

// Marked with a default visibility of false, unlike the other foldouts here, whose descriptions
// are empty.
DESCRIBE(MediationDebugFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {
    MARK(Quorvane::TesterGUI::DefaultVisibilityAttribute{false});
}

}  // namespace Quorvane::Advertisements::Mediation
