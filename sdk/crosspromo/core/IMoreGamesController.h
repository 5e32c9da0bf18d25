#pragma once
#include <memory>
#include <string>

#include "engine/core/Containers.h"
#include "sdk/crosspromo/core/IAdInfo.h"
#include "sdk/crosspromo/tracking/IClickTarget.h"

namespace Quorvane::CrossPromo {

/// Gets what the page with all other apps needs.
class IMoreGamesController {
public:
    using AdInfos = engine::Map<std::string, std::shared_ptr<IAdInfo>>;  ///< by bundle id

    virtual ~IMoreGamesController() = default;
    virtual void SetMoreGamesData(const std::string& contentUrl, const AdInfos& adInfos) = 0;
    virtual void SetClickTarget(std::shared_ptr<IClickTarget> clickTarget) = 0;
};

}  // namespace Quorvane::CrossPromo
