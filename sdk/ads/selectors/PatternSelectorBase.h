#pragma once
#include "engine/core/Static.h"
#include "sdk/ads/core/ISelector.h"
#include "sdk/ads/selectors/IPatternParameterProvider.h"
#include "sdk/crosspromo/core/AdUnit.h"

namespace Quorvane::Advertisements::Selectors {

/// Loads the rules of one ad unit and keeps them where the tester menu finds them. Main thread.
class PatternSelectorBase : public ISelector, public engine::Object {
public:
    using Parameters = std::map<CrossPromo::AdUnit, std::shared_ptr<IPatternParameterProvider>>;

    static inline engine::Static<Parameters> ParameterDict;              ///< of every unit that has selected
    static inline engine::Static<engine::Event<>> parameterDictUpdated;  ///< also when the rules of a unit change

protected:
    /// For units that no pattern is loaded for.
    static constexpr auto NonLoadedAdUnit = CrossPromo::AdUnit(5);

    PatternSelectorBase() = default;
    explicit PatternSelectorBase(std::shared_ptr<IPatternParameterProvider> parameters)
        : parameters(std::move(parameters)) {}

    template <class Result>
    bool Serves() const {
        return AdResultType == &engine::Types::Of<Result>();
    }
    CrossPromo::AdUnit CrossPromoAdUnit() const;
    std::string LogPrefix() const;
    engine::Task<> EnsureConfigLoaded(engine::CancelToken token);

    std::shared_ptr<IPatternParameterProvider> parameters;  ///< null before the first selection
};

}  // namespace Quorvane::Advertisements::Selectors
