#pragma once
#include <optional>
#include <vector>

#include "engine/core/Containers.h"
#include "sdk/privacy_analytics/consent/Consent.h"

namespace Quorvane::Privacy {

/// What a question for consent has brought: answers, an error, or both when only some views failed.
/// One with neither is invalid; an empty list of answers is valid.
struct ConsentViewResult {
    std::string Error;                                    ///< empty on success
    engine::Map<ConsentType, std::string> ConsentErrors;  ///< by the kinds of the views that failed
    std::optional<std::vector<Consent>> Consents;

    ConsentViewResult() = default;
    ConsentViewResult(Consent consent) : Consents({std::move(consent)}) {}
    ConsentViewResult(std::vector<Consent> consents) : Consents(std::move(consents)) {}
    ConsentViewResult(std::vector<Consent> consents, std::string error, engine::Map<ConsentType, std::string> errors)
        : Error(std::move(error)), ConsentErrors(std::move(errors)), Consents(std::move(consents)) {}
    explicit ConsentViewResult(std::string error) : Error(std::move(error)) {}
};

}  // namespace Quorvane::Privacy
