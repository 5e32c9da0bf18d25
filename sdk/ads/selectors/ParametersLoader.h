/*
 * Holds one ad unit's selection rules and the players that walk its patterns. Most getters read
 * selectorData, which a load replaces as a whole. Whoever uses the players has to await
 * EnsureConfigLoaded first, then choose one with SetCurrentPlayer. ParametersChanged tells
 * listeners of new rules, another player, a purchase or a successful show.
 */
#pragma once
#include "engine/core/Object.h"
#include "sdk/ads/selectors/IPatternParameterProvider.h"
#include "sdk/ads/selectors/SelectorDataCreator.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/privacy_analytics/business_logic/IapRevenueTracking.h"

namespace Quorvane::Advertisements::Selectors {

/// Takes the rules from the promotion server, or from the settings when they say so.
class ParametersLoader : public IPatternParameterProvider, public engine::Object {
public:
    // Loads nothing yet; the first EnsureConfigLoaded does.
    explicit ParametersLoader(CrossPromo::AdUnit adUnit) : adUnit(adUnit) {}

    bool EcpmOn() const override { return selectorData.ecpmOn; }
    bool PayerPatternOn() const override { return selectorData.payerPatternOn; }
    std::string PayerPatternString() const override { return selectorData.payerPattern; }
    std::string DefaultPatternString() const override { return selectorData.defaultPattern; }
    double EcpmThreshold() const override { return selectorData.ecpmThreshold; }
    std::string AdUnit() const override;
    bool DidUserBuySomething() const override;
    bool PersistData() const override { return selectorData.persistData; }
    bool UseOpenRtbInNoFill() const override { return selectorData.useOpenRtbInNoFill; }
    float OpenRtbBidFloor() const override { return selectorData.openRtbBidFloor; }
    Player PayerPatternPlayer() const override { return payerPlayer; }
    Player DefaultPatternPlayer() const override { return defaultPlayer; }
    Player CurrentPlayer() const override { return currentPlayer; }
    void SetCurrentPlayer(Player player) override;
    int TimeoutMs() const override { return selectorData.timeoutMs; }

    // Only announces the show; the player's step isn't moved here.
    void OnSuccessfulImpression() override { ParametersChanged.Raise(); }
    engine::Task<> EnsureConfigLoaded(engine::CancelToken token) override;
    void ReportSelectedProvider(const MissedImpressionReport& report) override;

private:
    engine::Task<> Load();
    void ListenToPurchases();
    void OnPurchaseMade();
    void ImportSelectorData(const CrossPromo::SelectorData& data);
    // Follows every change of the payer player's index. persistData is looked at only when the
    // place is read back.
    void StorePayerIndex();
    std::string PayerIndexKey() const;

    const CrossPromo::AdUnit adUnit;
    CrossPromo::SelectorData selectorData = SelectorDataCreator::CreateDefaultSelector();
    // Kept as a member so that several callers can wait for one load.
    engine::Task<> load;                                                 ///< done before the first
    // A set defaultPlayer also marks that rules have been imported, whether defaults or real ones.
    Player payerPlayer, defaultPlayer, currentPlayer;                    ///< null until the rules are loaded
    std::shared_ptr<BusinessLogic::IapRevenueTracking> revenueTracking;  ///< may be missing
    // Never cleared once set; it counts only while persistData is off.
    bool purchaseEventReceived = false;                                  ///< in this session
};

}  // namespace Quorvane::Advertisements::Selectors
