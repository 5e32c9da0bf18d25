#pragma once
#include "sdk/ads/core/ISelector.h"

namespace Quorvane::Advertisements::Selectors {

/// Takes the first provider that is ready, else the first that gets ready.
class FirstReadySelector : public ISelector {
public:
    engine::Task<std::shared_ptr<IAdUnitProvider>> SelectProvider(AdUnitProviders providers, std::string placement,
                                                                  bool immediate,
                                                                  engine::CancelToken cancellationToken) override;
    void OnFinished(const IAdResult&) override {}
};

}  // namespace Quorvane::Advertisements::Selectors
