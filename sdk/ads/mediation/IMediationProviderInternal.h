#pragma once
#include <optional>

#include "engine/outside/AdMediation.h"
#include "sdk/ads/core/AdResults.h"
#include "sdk/ads/core/AdState.h"

namespace Quorvane::Advertisements::Mediation {

/// What a provider hears from the manager of its ads.
class IMediationProviderInternal {
public:
    virtual ~IMediationProviderInternal() = default;

    virtual std::shared_ptr<IAdResult> CurrentResult() = 0;
    virtual AdState State() const = 0;
    virtual void SetStateInternal(AdState state) = 0;

    virtual void OnAdShown(const engine::MediatedAdInfo& info) = 0;
    /// Nothing is known when no ad was ready.
    virtual void OnAdShowFailed(const std::optional<engine::MediatedAdInfo>& info,
                                const std::optional<engine::MediatedAdError>& error) = 0;
    virtual void OnAdClicked(const engine::MediatedAdInfo& info) = 0;
    virtual void OnAdClosed(const engine::MediatedAdInfo& info) = 0;
    virtual void OnAdRewarded(const engine::MediatedAdInfo& info, const std::string& reward, int amount) = 0;
};

}  // namespace Quorvane::Advertisements::Mediation
