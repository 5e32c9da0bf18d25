/*
 * Turns the events of one ad unit into log lines. The constructor subscribes to them; each event
 * then passes through LogIncoming to Log, which stamps it with the time and renews the count in
 * the title. Nothing is logged while the surrounding section is closed, because Log checks
 * `update` first.
 */
#include "sdk/ads/tester/AdUnitControllerLogFoldout.h"

#include <limits>

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "sdk/ads/tester/TypedAdUnit.h"

using engine::Format;

namespace Quorvane::Advertisements::TesterGUI {

AdUnitControllerLogFoldout::AdUnitControllerLogFoldout(const engine::Type& adResultType,
                                                       Quorvane::TesterGUI::IElementFactory& factory,
                                                       engine::panels::Foldout* parent, bool startOpen)
    : AdUnitElement(adResultType), lines(factory.GetLogFoldout("Logs")) {
    // Without a parent nothing changes `update`, so it stays true and the log takes every line.
    if (parent) AttachToFoldoutWIthUpdates(*parent);
    lines->LogTimes = false;
    lines->Capacity = std::numeric_limits<int>::max();
    lines->Foldout()->SetValue(startOpen);
    // The log's own button counts anew.
    lines->Foldout()->header->Find<engine::panels::Button>()->clicked.Subscribe(this,
                                                                                &AdUnitControllerLogFoldout::ShowCount);

    // These notes write only the fixed text and ignore what the event carries. `notes` has a
    // member initializer, so it is ready before this body runs.
    notes.Add(controller->Ready, "Ready event");
    notes.Add(controller->Showing, "Showing event");
    notes.Add(controller->Clicked, "Clicked event");
    notes.Add(controller->WillShow, "WillShow event");
    notes.Add(controller->ShowFailed, "ShowFailed event");
    notes.Add(controller->PrepareFailed, "PrepareFailed event");
    // Finished is reached through the typed unit, hence the generic lambda. OnFinished takes the
    // common base IAdResult and so serves each of the types.
    WithTypedUnit(controller,
                  [this](auto& unit) { unit.Finished.Subscribe(this, &AdUnitControllerLogFoldout::OnFinished); });
}

void AdUnitControllerLogFoldout::Log(const std::string& message) {
    // Lines that come while the section is closed are dropped, not kept for later, and do not
    // raise logCount.
    if (!update) return;
    ++logCount;
    lines->Log(Format("{0:F3}s {1}", engine::Clock::RealTime(), message));
    ShowCount();
}

void AdUnitControllerLogFoldout::Clear() {
    lines->Clear();
    ShowCount();
}

void AdUnitControllerLogFoldout::ShowCount() {
    lines->Foldout()->text = Format("Logs ({0})", logCount);
}

void AdUnitControllerLogFoldout::OnFinished(const IAdResult& result) {
    // A result may come without a provider type; the provider is then left blank.
    const std::string provider = result.ProviderType ? result.ProviderType->name : "";
    if (const auto* video = dynamic_cast<const IRewardedAdResult*>(&result))
        LogIncoming(Format("Finished Success:{0} Rewarded:{1} Clicked:{2} \n{3}", video->WasSuccess, video->WasRewarded,
                           video->WasClicked, provider));
    else
        LogIncoming(Format("Finished Success:{0} Clicked:{1}  \n{2}", result.WasSuccess, result.WasClicked, provider));
}

}  // namespace Quorvane::Advertisements::TesterGUI
