#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"

namespace Quorvane::Privacy::TesterGUIFoldouts {

/// What the services of the consent platform are called, from a packed list: `id|name` in each line, `#` for comments.
class ConsentServiceNames {
public:
    static constexpr const char* ServiceMapResourcePath = "TesterGUIFoldouts/consent_service";

    /// Null for a service that is not in the list. The first question reads it.
    const std::string* Find(const std::string& serviceIdentifier);

private:
    using Names = engine::Map<std::string, std::string>;

    static Names LoadServiceMap();

    std::optional<Names> serviceNameById;
};

}  // namespace Quorvane::Privacy::TesterGUIFoldouts
