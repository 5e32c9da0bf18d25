/*
 * Builds the test section of one ad unit: buttons that call it, a log and a nested status panel. A
 * click first logs the call as sent and then makes it; the answer arrives in a callback that logs
 * it as incoming. The constructor's order matters, because the buttons write to logPanel and
 * UpdateTitle reads both foldout and status.
 */
#include "sdk/ads/tester/AdvertisementsControllerFoldout.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/IBannerController.h"
#include "sdk/ads/tester/TypedAdUnit.h"

using engine::Format;
using engine::Ref;

namespace Quorvane::Advertisements::TesterGUI {

static constexpr const char* Placement = "default";

// The time since start as text: 12.5 seconds give "(t=12.50s)".
static std::string TimeText() {
    return Format("(t={0:F2}s)", engine::Clock::RealTime());
}

AdvertisementsControllerFoldout::AdvertisementsControllerFoldout(const engine::Type& adResultType, Factory& source,
                                                                 std::string name)
    : AdUnitElement(adResultType), nameString(std::move(name)) {
    Factory& factory = source.GetSubFactory(nameString);
    foldout = factory.Foldout();
    // Made before the buttons, whose handlers write to it, but added after them so that it stands
    // below.
    logPanel = factory.GetLogFoldout("Logs");
    AddActions(factory, AdvertisementsExtensions::ConfigNode()->GetConfigForAdUnit(adResultType).autoPrepare);
    // The title decides here: only a section named exactly "Banner" gets the extra buttons.
    if (nameString == "Banner") AddBannerActions(factory);
    factory.Add(logPanel->GetVisualElement());

    // Must exist before UpdateTitle runs, by hand or by StateChanged, as that asks it for
    // readiness. It gets this foldout as its parent and so rests while this section is closed.
    status = std::make_unique<AdUnitControllerStatus>(adResultType, factory, foldout.get(), false);
    controller->StateChanged.Subscribe(this, &AdvertisementsControllerFoldout::UpdateTitle);
    UpdateTitle(controller->State());
    factory.Add(status->GetVisualElement());
}

void AdvertisementsControllerFoldout::AddActions(Factory& factory, bool isAutoPrepared) {
    factory.AddButton("Show()", [this] { Show(); });
    const auto prepare = factory.AddButton("Prepare()", [this] { Prepare(); });
    // The button is only dimmed: preparing by hand still works when the unit prepares itself.
    if (isAutoPrepared) prepare->style.opacity = 0.8f;
    factory.AddLabel(std::string("Auto prepare: ") + (isAutoPrepared ? "Enabled" : "Disabled"));
}

void AdvertisementsControllerFoldout::AddBannerActions(Factory& factory) {
    // The cast gives null for a controller that is no banner. The Ref is tested at each click, so
    // the call is logged even when there is nothing to hide or destroy.
    const Ref banner = dynamic_cast<IBannerController*>(controller.Get());
    factory.AddLabel("Hide:");
    factory.AddButton("Hide()", [this, banner] {
        logPanel->LogSent("Called: Hide();");
        if (banner) banner->Hide();
    });
    factory.AddButton("Destroy()", [this, banner] {
        logPanel->LogSent("Called: Destroy()");
        if (banner) banner->Destroy();
    });
}

void AdvertisementsControllerFoldout::Show() {
    logPanel->LogSent(Format(R"(Called: Show(OnShowResult,"{0}");)", Placement));
    // Show belongs to the typed unit, not to the base controller. The callback takes the base
    // IAdResult, so one lambda fits every unit type.
    WithTypedUnit(controller, [this](auto& unit) {
        // The ad may end after this panel is gone; the Ref then drops the result.
        const auto show = [self = Ref(this)](const IAdResult& result) {
            if (self) self->OnShowResult(result);
        };
        unit.Show(show, Placement);
    });
}

void AdvertisementsControllerFoldout::Prepare() {
    logPanel->LogSent(Format(R"(Called: .Prepare(OnPrepare,"{0}");)", Placement));
    // Preparing may also outlast the panel, so the answer is guarded in the same way.
    const auto prepared = [self = Ref(this)](bool isReady) {
        if (self) self->OnPrepare(isReady);
    };
    controller->Prepare(prepared, Placement);
}

void AdvertisementsControllerFoldout::OnPrepare(bool isReady) {
    logPanel->LogIncoming(Format("PrepareResult Callback for {0} Ready : {1} {2}", nameString, isReady, TimeText()));
}

void AdvertisementsControllerFoldout::OnShowResult(const IAdResult& result) {
    // Only rewarded results carry WasRewarded, so the cast picks the longer line for them.
    if (const auto* video = dynamic_cast<const IRewardedAdResult*>(&result))
        logPanel->LogIncoming(Format("ShowResult Callback: {0} WasRewarded:{1} Result: {2} {3}", nameString,
                                     video->WasRewarded, result.ToString(), TimeText()));
    else
        logPanel->LogIncoming(
            Format("ShowResult Callback for {0} Result: {1} {2}", nameString, result.ToString(), TimeText()));
}

// Serves as the StateChanged handler but ignores the state passed in: readiness comes from the
// controller through status. A ready banner reads "Banner Ready".
void AdvertisementsControllerFoldout::UpdateTitle(AdState) {
    foldout->text = nameString + " " + (status->IsReady() ? "Ready" : "");
}

}  // namespace Quorvane::Advertisements::TesterGUI
