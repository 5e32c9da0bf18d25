#pragma once
#include <optional>

#include "engine/core/Containers.h"
#include "engine/core/Task.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/StateEventBase.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::Advertisements::CrossPromoProvider {

/// Brings the ads of one unit of the cross-promotion into the advertisements.
class CrossPromoProviderBase : public StateEventBase, public ICrossPromoProvider {
public:
    static constexpr const char* OfflineFillIdentifier = "offline";

    virtual CrossPromo::AdUnit AdUnit() const = 0;

    std::shared_ptr<IAdResult> CurrentResult() override;
    void Initialize() override {}
    void Deinitialize() override {}
    /// Without an ad it looks for one until the SDK stops.
    void Prepare(const std::string& placement) override;
    void Show(const std::string& placement, const std::string& customData = "") override;
    bool IsReady() override;
    double ExpectedRevenue() override { return 0; }

    void AddTrackingParameter(const std::string& key, const std::string& value) override {
        trackingParams[key] = value;
    }
    bool IsOfflineFill() const override;

protected:
    virtual std::shared_ptr<IAdResult> CreateResult(const std::string& placement) const = 0;
    virtual void OnAdShownHandler();
    virtual void OnHiddenHandler();

    const std::string& LogPrefix() const { return GetType().name; }

    std::shared_ptr<CrossPromo::IAd> currentAd;  ///< may be null

private:
    struct Relay;

    void StartWaitTask();
    engine::Task<> WaitForAdReady();
    void WatchForShutdown();
    void CancelWait() { token->Cancel(); }

    bool GetAndSubscribeAd();
    void Subscribe(engine::Event<>& event, void (CrossPromoProviderBase::*handler)());
    void OnFailedToShowHandler();
    void OnClickedHandler();

    engine::Map<std::string, std::string> trackingParams;  ///< for the next ad shown
    std::vector<std::shared_ptr<Relay>> relays;            ///< of the current ad's events
    std::shared_ptr<IAdResult> currentResult;
    std::string currentPlacement;
    engine::Task<> waitTask;
    std::optional<engine::CancelSource> token;  ///< once cancelled, it stays so
};

}  // namespace Quorvane::Advertisements::CrossPromoProvider
