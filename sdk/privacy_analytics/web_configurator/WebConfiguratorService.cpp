#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::WebConfigurator {

DESCRIBE(WebConfiguratorService, ICoreService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseService",
                                          "Quorvane.Firebase.IFirebaseRemoteConfigService",
                                          "Quorvane.Privacy.IConsentService"});
}

namespace Testing {
DESCRIBE(UploadConfigDiffService, ICoreService) {}
}  // namespace Testing

}  // namespace Quorvane::WebConfigurator
