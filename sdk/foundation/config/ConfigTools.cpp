#include "sdk/foundation/config/ConfigTools.h"

#include "engine/storage/Files.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "engine/text/Text.h"
#include "sdk/foundation/config/CryptographyUtility.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/ProtectedSettings.h"
#include "sdk/foundation/config/StoredPatch.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;
using Quorvane::Utility::CryptographyUtility;

namespace Quorvane::Config {

std::shared_ptr<Config> ConfigTools::LoadConfig(bool forceReload) {
    if (!forceReload && lastLoadedConfig) return lastLoadedConfig;
    const auto loaded = LoadConfigFromFile();
    // The first log line makes the log, which loads the configuration for its own settings.
    if (forceReload || !lastLoadedConfig) lastLoadedConfig = loaded;
    return lastLoadedConfig;
}

static std::optional<std::string> Unpack(const std::string& resource) {
    const auto* packed = Resources::Find<BytesFile>(resource);
    if (!packed || packed->bytes.empty()) {
        Log::Warning(packed ? "Local config is empty" : "Local config not found");
        return {};
    }
    std::string text = Text::Decode(ByteView(Gzip::Unpack(packed->bytes)).AsText());
    Log::Info("Loaded local config from compressed file.");
    return text;
}

std::optional<std::string> ConfigTools::LoadConfigText(bool checkStreamingAssets) {
    if (checkStreamingAssets)
        if (const auto bytes = Files::TryRead(Paths::Packed() + "/" + RelativeConfigPath))
            return Text::Decode(ByteView(*bytes).AsText());

    std::optional<std::string> text;
    if (const auto* file = Resources::Find<TextFile>(RelativeConfigPath); file && !file->text.empty()) {
        text = file->text;
    } else {
        Log::Warning("Could not load local Config");
        text = Unpack(RelativeCompressedConfigPath);
    }
    if (text) IsConfigFileUnchanged = ValidateHash(*text);
    return text;
}

static std::shared_ptr<Config> ReadConfig(const std::string& text) {
    try {
        return std::make_shared<Config>(*Json::GetPropertyTreeFromJson(text));
    } catch (const InvalidJsonFormatException&) {
        Log::Error("Corrupted config file. Check config.json.");
        throw;
    }
}

std::shared_ptr<Config> ConfigTools::LoadConfig(const std::optional<std::string>& configText) {
    if (!configText) return std::make_shared<Config>();
    auto config = ReadConfig(*configText);
    if (!StoredPatch::Exists()) return config;
    if (!StoredPatch::IsInForce()) {
        StoredPatch::Disown();
        return config;
    }
    try {
        const auto patch = StoredPatch::ReadPatch();
        ProtectedSettings::RemoveFrom(*patch);
        config->Update(*patch);
    } catch (const std::exception& error) {
        Log::Error(std::string("The stored patch can't be applied and is dropped: ") + error.what());
        StoredPatch::Delete();
        config = ReadConfig(*configText);
    }
    return config;
}

std::string ConfigTools::GetConfigHash() {
    return Package::Fact("configDigest");
}
std::string ConfigTools::GetChecksum(std::string_view text) {
    return CryptographyUtility::MD5(text);
}
bool ConfigTools::ValidateHash(std::string_view text) {
    return GetChecksum(text) == GetConfigHash();
}

}  // namespace Quorvane::Config
