#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Task.h"

namespace Quorvane::Attribution {

/// Adds texts to the report of an install. Every described class that implements this and can be made without
/// arguments is asked before the provider starts.
class IAttributionAdditionalDataSource {
public:
    using AdditionalData = std::vector<std::pair<std::string, std::string>>;  ///< key, value

    virtual ~IAttributionAdditionalDataSource() = default;

    /// Whether it takes part; read once.
    virtual bool Enabled() const = 0;
    /// Before each question.
    virtual void Initialize() = 0;
    /// May give nothing.
    virtual engine::Task<std::optional<AdditionalData>> GetAdditionalDataAsync() = 0;
};

}  // namespace Quorvane::Attribution
