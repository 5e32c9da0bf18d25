#pragma once
#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Config {

/// Settings that carry `JsonDisableRemoteChangesAttribute`, such as the address that patches come from: with it one bad
/// patch would decide on all later ones.
class ProtectedSettings {
public:
    /// Takes them out of a patch, also where a text would replace the group that they stand in.
    static void RemoveFrom(PropertyTree& patch);
};

}  // namespace Quorvane::Config
