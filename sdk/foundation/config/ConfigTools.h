#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Static.h"
#include "sdk/foundation/config/Config.h"

namespace Quorvane::Config {

/// Loads the packed configuration and lays remote patches over it. A permanent patch is stored together with its
/// counter-patch, which takes it back when the next one comes.
class ConfigTools {
public:
    static constexpr const char* RelativeConfigPath = "Core/config.json";
    static constexpr const char* RelativeCompressedConfigPath = "Core/compressed_config.bytes";
    static constexpr const char* LastPatchFilename = "lastPatch.json";  ///< in the persistent folder, as the next one
    static constexpr const char* LastCounterPatchFilename = "lastCounterPatch.json";
    static constexpr const char* LastPatchIdKey = "Core_LastPatchId";
    static constexpr const char* PatchedConfigHashKey = "Core_PatchedConfigHash";

    /// Whether the loaded text is the one that the build recorded; false until one was loaded.
    static inline engine::Static<bool> IsConfigFileUnchanged = false;
    static bool IsHashValid() { return IsConfigFileUnchanged; }

    /// The one live configuration. A malformed packed text throws InvalidJsonFormatException.
    static std::shared_ptr<Config> LoadConfig(bool forceReload = false);
    /// A new one from a text, the stored patch applied; nothing gives an empty one.
    static std::shared_ptr<Config> LoadConfig(const std::optional<std::string>& configText);
    static std::shared_ptr<Config> LoadConfigFromFile() { return LoadConfig(LoadConfigText()); }
    static std::optional<std::string> LoadConfigText(bool checkStreamingAssets = false);
    static void ResetConfigCache() { lastLoadedConfig = nullptr; }

    /// Lays a patch over the live configuration; a permanent one holds after a restart, until another build runs.
    static void ApplyPatch(std::string_view patchText, bool permanent);
    /// What takes a patch back: for each key of `source` the value in `firstCheck`, else in `secondCheck`, else "null".
    static std::shared_ptr<PropertyTree> ThreeWayMerge(const PropertyTree& source, const PropertyTree* firstCheck,
                                                       const PropertyTree* secondCheck);
    static void DeleteLastConfigPatch();

    /// The digest that the build recorded; empty when it recorded none.
    static std::string GetConfigHash();
    static std::string GetChecksum(std::string_view text);
    static bool ValidateHash(std::string_view text);

private:
    static inline engine::Static<std::shared_ptr<Config>> lastLoadedConfig;
};

}  // namespace Quorvane::Config
