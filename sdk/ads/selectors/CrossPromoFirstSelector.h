#pragma once
#include "sdk/ads/selectors/FirstReadySelector.h"

namespace Quorvane::Advertisements::Selectors {

/// Takes the maker's own ads if they can be had, else whatever gets ready first.
class CrossPromoFirstSelector : public FirstReadySelector {
public:
    engine::Task<std::shared_ptr<IAdUnitProvider>> SelectProvider(AdUnitProviders providers, std::string placement,
                                                                  bool immediate,
                                                                  engine::CancelToken cancellationToken) override;
};

}  // namespace Quorvane::Advertisements::Selectors
