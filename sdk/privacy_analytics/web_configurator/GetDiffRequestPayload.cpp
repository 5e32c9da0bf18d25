#include "sdk/privacy_analytics/web_configurator/GetDiffRequestPayload.h"

#include "engine/core/Describe.h"

namespace Quorvane::WebConfigurator {

DESCRIBE(ExperimentInfo) {
    FIELDS(iteration);
    FIELD(experimentUuid).As("experiment_uuid");
    FIELD(experimentDiffUuid).As("experiment_diff_uuid");
}
DESCRIBE(GetDiffRequestPayload) {
    FIELD(playerSeed).As("player_seed");
    FIELD(hasConsent).As("has_consent");
    FIELD(isEditor).As("is_editor");
    FIELDS(parameters);
    FIELD(experimentInfo).As("experiment_info");
}
DESCRIBE(GetDiffByVersionConfigRequestPayload, GetDiffRequestPayload) {
    FIELD(versionConfigUuid).As("version_config_uuid");
}
DESCRIBE(GetDiffByVersionNameRequestPayload, GetDiffRequestPayload) {
    FIELD(applicationId).As("application_id");
    FIELD(platformId).As("platform_id");
    FIELDS(version);
}

}  // namespace Quorvane::WebConfigurator
