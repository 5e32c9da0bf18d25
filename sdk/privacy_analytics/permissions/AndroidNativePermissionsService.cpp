#include "sdk/privacy_analytics/permissions/AndroidNativePermissionsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Permissions.h"
#include "sdk/foundation/core/ThreadUtility.h"

namespace Quorvane::Native::Permissions {

namespace Android {

bool AndroidNativePermissionsService::IsPermissionGranted(const std::string& permissionName) const {
    return engine::Permissions::IsGranted(permissionName);
}

void AndroidNativePermissionsService::RequestRuntimePermission(const std::string& permission) {
    const auto report = [self = engine::Ref(this)](PermissionStatus status) {
        return [self, status](const std::string& name) {
            Utility::ThreadUtility::ExecuteOnMainThread([self, status, name] {
                if (self) self->PermissionRequestCompleted.Raise({name, status});
            });
        };
    };
    engine::Permissions::Request(permission, report(PermissionStatus::Granted), report(PermissionStatus::Denied));
}

DESCRIBE(AndroidNativePermissionsService, INativePermissionsService) {}

}  // namespace Android

DESCRIBE(INativePermissionsService, ICoreService) { IS_INTERFACE; }

}  // namespace Quorvane::Native::Permissions
