#include "sdk/privacy_analytics/web_configurator/UploadConfigDiffService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"
#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"
#include "sdk/privacy_analytics/web_configurator/UploadConfigDiffPayload.h"

using Quorvane::Config::ConfigTools;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;
using Quorvane::Web::WebRequest;

namespace Quorvane::WebConfigurator::Testing {

void UploadConfigDiffService::UploadWhenRunning() {
    auto* service = Core::GetService<UploadConfigDiffService>();
    if (service && service->IsInitialized()) service->SendRequestUploadConfigDiff();
}

std::string UploadConfigDiffService::GetTargetDiffPath() {
    return FileUtility::GetGlobalPathToFile(ConfigTools::LastPatchFilename, TargetDirectory::PersistentDataPath);
}

void UploadConfigDiffService::SendRequestUploadConfigDiff() {
    const auto settings = Settings<WebConfiguratorConfigNode>();
    const std::string versionConfigUuid = settings->GetVersionConfigUuid(settings->PlatformName());
    if (versionConfigUuid.empty())
        return Log::Warning("Version Config Uuid is null or empty. Please check ConfigServiceConfigNode.");
    const auto patch = FileUtility::ReadTextFile(ConfigTools::LastPatchFilename, TargetDirectory::PersistentDataPath);
    if (!patch)
        return Log::WarningFormat("Resource \"{0}\" is read as null, please check if file exist.", GetTargetDiffPath());

    const auto request = MakeServerRequest(UploadConfigDiffEndpoint, std::make_shared<UploadConfigDiffPayload>(*patch),
                                           {versionConfigUuid});
    SendToServer(request, [](const WebRequest& request) {
        if (!request.HasResponse())
            Log::Error("Failed to get response from server ( upload config ).");
        else if (!request.Response->success)
            Log::ErrorFormat("Failure during uploading config from {0}.\nError: {1}", request.Url,
                             request.Response->message);
    });
}

DESCRIBE(UploadConfigDiffService, ICoreService) {}

}  // namespace Quorvane::WebConfigurator::Testing
