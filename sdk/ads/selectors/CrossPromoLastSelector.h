#pragma once
#include "sdk/ads/selectors/FirstReadySelector.h"

namespace Quorvane::Advertisements::Selectors {

/// Takes the maker's own ads only when the first other provider has none.
class CrossPromoLastSelector : public FirstReadySelector {
public:
    engine::Task<std::shared_ptr<IAdUnitProvider>> SelectProvider(AdUnitProviders providers, std::string placement,
                                                                  bool immediate,
                                                                  engine::CancelToken cancellationToken) override;
};

}  // namespace Quorvane::Advertisements::Selectors
