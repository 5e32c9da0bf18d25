/*
 * Implements the review request over Java; it keeps no state of its own, so starting and stopping
 * the service need no work.
 */
#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/rate_me/IRateMeService.h"

namespace Quorvane::RateMe::Android {

class AndroidRateMeService : public CoreService<IRateMeService> {
public:
    void LaunchReviewFlow() override;
    void LaunchReviewFlow(std::function<void()> callback) override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::RateMe::Android
