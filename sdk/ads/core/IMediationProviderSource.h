#pragma once
#include "engine/core/Types.h"

namespace Quorvane::Advertisements {

/// Tells which provider class serves a kind of ad through the mediation. The settings name the source.
class IMediationProviderSource {
public:
    virtual ~IMediationProviderSource() = default;
    /// Null when it serves none of that kind.
    virtual const engine::Type* GetProviderType(const engine::Type& adResultType) const = 0;
};

}  // namespace Quorvane::Advertisements
