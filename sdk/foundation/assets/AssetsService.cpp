#include "sdk/foundation/assets/AssetsService.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/storage/Files.h"
#include "sdk/foundation/assets/AssetsResourcesLoader.h"
#include "sdk/foundation/assets/AssetsUtility.h"
#include "sdk/foundation/assets/Cache.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ObsoleteModule.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;

namespace Quorvane::Assets {

using Config::AssetsConfigNode;
using Config::AssetsResource;
using Config::AssetsResourceVariant;

void AssetsService::OnInitialize() {
    config = Core::Config()->GetConfigNode<AssetsConfigNode>(AssetsConfigNode::ConfigKey);
    defaultVariants.clear();
    ClearCache();
}

void AssetsService::OnDeinitialize() {
    defaultVariants.clear();
    const auto running = downloads;  // a cancelled one leaves the list
    for (const auto& [path, request] : running)
        if (request->State() == AssetRequestState::Downloading) request->CancelDownload();
    AssetsResourcesLoader::EndLoading();
    config = std::make_shared<AssetsConfigNode>();
}

void AssetsService::ClearCache() const {
    try {
        DeleteUndefinedResources();
        DeleteUnusedFiles();
    } catch (const FileError& error) {
        Log::Warning(error.what());  // the next start tries again
    }
}

void AssetsService::DeleteUndefinedResources() const {
    std::vector<std::string> undefined = Cache::GetFilesInDirectory(AssetsUtility::ResourcesRelativePath);
    for (const AssetsResource& resource : config->resources)
        for (const AssetsResourceVariant& variant : resource.GetVariants()) {
            try {
                const std::string path = AssetsUtility::GetVariantCachePath(resource, variant);
                std::erase(undefined, Cache::GetStoredPath(path));
                if (!Cache::IsCachedVersionUpToDate(path, variant.requiredVersion))
                    std::erase(undefined, Cache::GetStoredPath(FindInOlderPath(variant, path)));
            } catch (const std::invalid_argument& error) {
                Log::Warning(error.what());
            }
        }
    for (const std::string& path : undefined) {
        Log::InfoFormat("Removed undefined assets resource from the cache: {0}", path);
        Cache::DeleteFile(path, true);
    }
}

/// Parts of files whose download ended together with the process.
template <class Test>
static void DeleteCutDownloads(Test isUnused) {
    for (const std::string folder : {AssetsUtility::ResourcesRelativePath, AssetsUtility::TemporaryFilesRelativePath})
        for (const std::string& part :
             Files::List(FileUtility::GetGlobalPathToFile(folder, Cache::CacheTargetDirectory), "*.part", true))
            if (isUnused(folder + "/" + part)) Cache::DeleteFile(folder + "/" + part, true);
}

void AssetsService::DeleteUnusedFiles() const {
    constexpr double day = 86400;
    const DateTime oldest = Clock::UtcNow() - TimeSpan::Seconds(config->temporaryResourcesRetention * day);
    const auto isUnused = [&](const std::string& path) {
        return !FileUtility::FileExists(path, Cache::CacheTargetDirectory) ||
               Cache::GetLastAccessTimeToFile(path) < oldest;
    };
    for (const std::string& path : Cache::GetFilesInDirectory(AssetsUtility::TemporaryFilesRelativePath)) {
        if (!isUnused(path)) continue;
        Log::InfoFormat("Removed unused assets temporary file from the cache: {0}", path);
        Cache::DeleteFile(path, false);
    }
    DeleteCutDownloads(isUnused);
}

void AssetsService::AddDefaultVariant(const std::string& variantIdentifier) {
    defaultVariants.push_back(variantIdentifier);
}

DESCRIBE(IAssetsService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/assetsServiceType", "Quorvane.Assets.AssetsService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(AssetsService, IAssetsService) {
    MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentService"});
}

OBSOLETE_MODULE(AssetsModule, IAssetsService);

}  // namespace Quorvane::Assets
