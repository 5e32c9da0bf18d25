/*
 * Loads the rules of one ad unit and keeps them. EnsureConfigLoaded starts the load, which takes
 * the rules from the settings or from the cross promotion service, and falls back to defaults when
 * no answer comes in time. ImportSelectorData is the one way in for rules: it builds both players,
 * restores the payer's place and raises ParametersChanged. Purchases and index changes come back
 * through event handlers.
 */
#include "sdk/ads/selectors/ParametersLoader.h"

#include "engine/storage/SettingsStore.h"
#include "sdk/ads/selectors/PatternEntryPlayer.h"
#include "sdk/ads/selectors/PatternSelectorConfigNode.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"

using engine::SettingsStore;
using Quorvane::CrossPromo::CrossPromoService;
using Quorvane::CrossPromo::SelectorData;

namespace Quorvane::Advertisements::Selectors {

std::string ParametersLoader::AdUnit() const {
    return engine::NameOf(adUnit);
}

void ParametersLoader::SetCurrentPlayer(Player player) {
    currentPlayer = std::move(player);
    ParametersChanged.Raise();
}

bool ParametersLoader::DidUserBuySomething() const {
    // With persistence the purchase record decides; without it only a purchase event received
    // since this loader began to listen.
    return PersistData() ? revenueTracking && revenueTracking->WasPurchaseMade() : purchaseEventReceived;
}

/// Nothing without the service and after an error.
static engine::Task<std::optional<SelectorData>> AskCrossPromo(CrossPromo::AdUnit adUnit) {
    auto* service = Core::GetService<CrossPromoService>();
    if (!service) co_return std::nullopt;
    try {
        const std::optional<SelectorData> data = co_await service->GetPatternSelectorDataAsync(adUnit, {});
        if (data) co_return data;
        // An empty answer counts as an answer and brings the defaults. After an error nothing is
        // returned, so Load imports nothing and EnsureConfigLoaded puts in the defaults itself.
        Log::InfoFormat("[PatternSelector] received null selector data for {0}, using defaults.", adUnit);
        co_return SelectorDataCreator::CreateDefaultSelector();
    } catch (const std::exception& error) {
        Log::InfoFormat("Exception while importing selector configuration from crosspromo {0}", error.what());
    }
    co_return std::nullopt;
}

engine::Task<> ParametersLoader::EnsureConfigLoaded(engine::CancelToken token) {
    constexpr double patience = 3000;  // milliseconds: until then nobody is asked for an ad
    // The loader may be gone when the wait ends, so the reference is tested before any member is
    // touched.
    const engine::Ref self(this);
    if (defaultPlayer) co_return;
    // Calls that come while a load is running wait for the same one, so it isn't started twice.
    if (load.IsDone()) load = Load();
    co_await engine::WhenAny(load, engine::Delay(patience, token));
    if (!self || defaultPlayer) co_return;
    Log::Warning("No selector data returned, creating default (are you sure cross promo is using dev server?");
    const std::string key = PayerIndexKey();
    // Read before the import, because restoring the place in a shorter pattern stores it anew: a 5
    // in a pattern of one letter would become 0. With nothing stored, -1 prevents the writing
    // back.
    const int place = SettingsStore::GetInt(key, -1);
    ImportSelectorData(SelectorDataCreator::CreateDefaultSelector());
    if (place >= 0) SettingsStore::SetInt(key, place);  // in the pattern still to come, which may be longer
}

/// What the server says counts also when it comes late.
engine::Task<> ParametersLoader::Load() {
    // Comes before the rules are fetched, so a purchase during the wait isn't missed.
    ListenToPurchases();
    const auto node = Core::Config()->GetConfigNode<PatternSelectorConfigNode>(PatternSelectorConfigNode::ConfigKey);
    if (!node->loadRemoteSelectorConfiguration) {
        ImportSelectorData(node->selectorConfigManual);
        co_return;
    }

    const engine::Ref self(this);
    const std::optional<SelectorData> data = co_await AskCrossPromo(adUnit);
    if (self && data) ImportSelectorData(*data);
}

// May run twice, first with defaults and then with a late answer. Both players are replaced, but
// currentPlayer isn't: it keeps pointing to an old player until SetCurrentPlayer is called.
void ParametersLoader::ImportSelectorData(const SelectorData& data) {
    selectorData = data;
    Log::InfoFormat("[PatternSelector] Imported selector data {0}", data.ToString());
    payerPlayer =
        std::make_shared<PatternEntryPlayer>(PatternEntryPlayer::PayerName, data.payerPattern, data.loopPayerPattern);
    defaultPlayer = std::make_shared<PatternEntryPlayer>(PatternEntryPlayer::DefaultName, data.defaultPattern, true);
    // Subscribed before the index is restored, so a corrected place is stored too. A stored 7 in a
    // pattern of 4 steps becomes 0 if it loops, else 3.
    payerPlayer->OnStepChanged.Subscribe(this, &ParametersLoader::StorePayerIndex);
    if (data.persistData && SettingsStore::Has(PayerIndexKey()))
        payerPlayer->SetIndex(SettingsStore::GetInt(PayerIndexKey()));
    ParametersChanged.Raise();
}

// Each ad unit has a place of its own, for example "PatternSelector_PayerPatternIndex_Rewarded".
// Another prefix would lose the places already stored.
std::string ParametersLoader::PayerIndexKey() const {
    return "PatternSelector_PayerPatternIndex_" + AdUnit();
}

void ParametersLoader::StorePayerIndex() {
    SettingsStore::SetInt(PayerIndexKey(), payerPlayer->Index());
}

void ParametersLoader::ListenToPurchases() {
    if (const auto* service = Core::GetService<BusinessLogic::BusinessLogicService>())
        revenueTracking = service->iapRevenueTracking;
    if (revenueTracking)
        revenueTracking->PurchaseMade.Subscribe(this, &ParametersLoader::OnPurchaseMade);
    else
        Log::Warning("[PatternSelector] No business logic found!");
}

void ParametersLoader::OnPurchaseMade() {
    purchaseEventReceived = true;
    // A purchase starts the payer pattern from its first step, and the reset also stores 0. There
    // is no player yet if the purchase comes before the rules.
    if (payerPlayer) payerPlayer->Reset();
    ParametersChanged.Raise();
}

void ParametersLoader::ReportSelectedProvider(const MissedImpressionReport& report) {
    using Reasons = CrossPromoSelectionReasonExtensions;
    const SelectionReason reason = report.crossPromoSelectionReason;
    if (!Reasons::IsFallbackFill(reason)) return;
    // An error in the analytics is only logged, so that it can't stop the selection of an ad.
    try {
        if (auto* analytics = Core::GetService<Firebase::IFirebaseService>())
            analytics->LogEvent(Reasons::GetFirebaseEventName(reason), report.ToDictionary());
    } catch (const std::exception& error) {
        Log::WarningFormat("[PatternSelector:{0}] Exception while sending event to firebase: {1}",
                           "ReportSelectedProvider", error.what());
    }
}

}  // namespace Quorvane::Advertisements::Selectors
