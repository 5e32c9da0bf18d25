/*
 * Describes the asset settings to the engine, from the server address and the variants up to the
 * node that holds them.
 */
#include "sdk/foundation/assets/AssetsConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::Assets::Config {

DESCRIBE(AssetsServerConfig) {
    FIELDS(url);
}
DESCRIBE(AssetsResourceVariant) {
    FIELDS(identifier, resourceName, requiredVersion, serverRelativePath, customServerConfig, streamingAssetsPath,
           versionInStreamingAssets);
}
DESCRIBE(AssetsResource) {
    FIELDS(identifier, defaultVariant, variants);
}
DESCRIBE(AssetsConfigNode, Quorvane::Config::ConfigNode) {
    // The type's earlier name; keep it while stored settings may still carry it.
    FORMERLY("Quorvane.Assets.Config.AssetsConfig");
    FIELDS(timeout, temporaryResourcesRetention, serverConfig, resources);
}

}  // namespace Quorvane::Assets::Config
