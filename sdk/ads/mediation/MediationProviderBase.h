#pragma once
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/ads/core/StateEventBase.h"
#include "sdk/ads/mediation/AdUnitManager.h"

namespace Quorvane::Advertisements::Mediation {

/// Of results that know the mediation's ad.
struct IMediationResult {
    std::optional<engine::MediatedAdInfo> AdInfo;  ///< once it was on the screen

    virtual ~IMediationResult() = default;
};

/// Ads of one kind through the mediation.
class MediationProviderBase : public StateEventBase, public IMediationProvider, public IMediationProviderInternal {
public:
    void Initialize() override;
    void Deinitialize() override {}
    void Prepare(const std::string& placement) override;
    /// Ends in `ShowFailed` when nothing is ready.
    void Show(const std::string& placement, const std::string& customData = "") override;
    bool IsReady() override { return adUnitManager->IsReady(); }
    double ExpectedRevenue() override { return adUnitManager->ExpectedRevenue(); }
    /// Before the first show a new one each time.
    std::shared_ptr<IAdResult> CurrentResult() override { return currentResult ? currentResult : CreateResult("_"); }
    AdState State() const override { return StateEventBase::State(); }

    /// For testers; there from `Initialize` on.
    AdUnitManager& Manager() { return *adUnitManager; }

protected:
    virtual std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const = 0;
    /// The one of the last preparation when none is given.
    std::string PlacementOrCached(const std::string& placement) const;

    std::string logPrefix;  ///< "[Mediation:Banner]"
    std::string currentPlacement;
    std::shared_ptr<IAdResult> currentResult;
    std::unique_ptr<AdUnitManager> adUnitManager;

private:
    void StartLoading();
    /// Without one, a tester has shown an ad past the provider; the remark goes to the log.
    bool HasResult(const char* remark = "") const;
    void SetAdInto(const engine::MediatedAdInfo& info);

    void SetStateInternal(AdState state) override;
    void OnAdShown(const engine::MediatedAdInfo& info) override;
    void OnAdShowFailed(const std::optional<engine::MediatedAdInfo>& info,
                        const std::optional<engine::MediatedAdError>& error) override;
    void OnAdClicked(const engine::MediatedAdInfo& info) override;
    void OnAdClosed(const engine::MediatedAdInfo& info) override;
    void OnAdRewarded(const engine::MediatedAdInfo& info, const std::string& reward, int amount) override;
};

}  // namespace Quorvane::Advertisements::Mediation
