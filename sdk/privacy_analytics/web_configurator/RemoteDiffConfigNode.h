#pragma once
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::WebConfigurator::Configuration {

/// The last change of the configuration that the server has sent; the change itself brings these values.
class RemoteDiffConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "diffInfo";

    std::string experimentUuid, experimentDiffShortId;  ///< empty for a change that the whole group gets
    std::string diffUuid, groupName;

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::WebConfigurator::Configuration
