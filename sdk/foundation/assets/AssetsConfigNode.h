#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Assets::Config {

struct AssetsServerConfig {
    std::string url;  ///< what the paths of the files follow
};

/// One form of a resource: the same picture in another size, for instance.
struct AssetsResourceVariant {
    std::string identifier;                 ///< empty for the only one
    std::string resourceName;               ///< of an asset bundle: its own name
    uint32_t requiredVersion = 0;           ///< the lowest one that may be shown
    std::string serverRelativePath;         ///< earlier versions of the app also kept the file under this path
    AssetsServerConfig customServerConfig;  ///< instead of the common server; may be empty
    std::string streamingAssetsPath;        ///< of a copy in the package; may be empty
    uint32_t versionInStreamingAssets = 0;
};

struct AssetsResource {
    std::string identifier;
    AssetsResourceVariant defaultVariant;  ///< counts when there are no others
    std::vector<AssetsResourceVariant> variants;

    bool HasVariants() const { return !variants.empty(); }
    std::vector<AssetsResourceVariant> GetVariants() const {
        return HasVariants() ? variants : std::vector{defaultVariant};
    }
};

class AssetsConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "CoreAssets";

    int timeout = 60000;                  ///< ms without a byte that end a download
    int temporaryResourcesRetention = 7;  ///< days that a file fetched by its address stays without being used
    AssetsServerConfig serverConfig;
    std::vector<AssetsResource> resources;

    std::string Key() const override { return ConfigKey; }
};
using AssetsConfig = AssetsConfigNode;  ///< older name

}  // namespace Quorvane::Assets::Config
