#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "engine/core/Values.h"

/// What the configuration server is told with a question for the app's diff.
namespace Quorvane::WebConfigurator {

/// The diff in force.
struct ExperimentInfo {
    int iteration = 0;
    std::string experimentUuid, experimentDiffUuid;
};

struct GetDiffRequestPayload {
    float playerSeed = 0;  ///< places the player in the shares of experiments
    bool hasConsent = false;
    std::optional<bool> isEditor;
    engine::Map<std::string, engine::Value> parameters;
    ExperimentInfo experimentInfo;
};

/// For a version that the server knows.
struct GetDiffByVersionConfigRequestPayload : GetDiffRequestPayload {
    std::string versionConfigUuid;
};

/// For any other one: the server has to search.
struct GetDiffByVersionNameRequestPayload : GetDiffRequestPayload {
    std::string applicationId, platformId, version;
};

}  // namespace Quorvane::WebConfigurator
