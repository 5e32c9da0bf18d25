#include "sdk/privacy_analytics/web_configurator/ConfigDiffCancellationHandler.h"

#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffDownload.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

using Quorvane::Serialization::Json::Json;

namespace Quorvane::WebConfigurator {

/// Null for a diff that does not name itself. One that is no JSON is reported when it is applied.
static std::shared_ptr<PropertyTree> FindDiffInfo(const std::string& diff) {
    try {
        return Json::GetPropertyTreeFromJson(diff)->GetPropertyTree(RemoteDiffConfigNode::ConfigKey);
    } catch (const std::exception&) {
        return nullptr;
    }
}

bool ConfigDiffCancellationHandler::CancelDiffIfRequested(const std::string& diff) {
    if (!std::exchange(CancelNextExperimentDiff, false)) return false;
    const auto tree = FindDiffInfo(diff);
    if (!tree) {
        Log::Info("Diff info property not found in diff");
        return false;
    }
    const auto info = Json::DeserializeFromPropertyTree<std::shared_ptr<RemoteDiffConfigNode>>(tree);
    if (info->experimentUuid.empty()) {
        Log::Info("Experiment UUID not found in diff");
        return false;
    }
    if (info->experimentUuid == Settings<RemoteDiffConfigNode>()->experimentUuid) {
        Log::Info("Experiment diff was downloaded previously. Will not cancel application");
        return false;
    }
    ConfigDiffDownload::CancelDistribution(*info);
    return true;
}

}  // namespace Quorvane::WebConfigurator
