#include "sdk/privacy_analytics/permissions/AndroidNativePermissionsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "engine/device/Permissions.h"
#include "sdk/foundation/core/MainThreadCall.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Native::Permissions {

namespace Android {

void AndroidNativePermissionsService::OnInitialize() {
    JavaListener listener("com.halvorn.nativepermissions.PermissionProxy");
    listener.On("OnPermissionGranted", Report(PermissionStatus::Granted));
    listener.On("OnPermissionDenied", Report(PermissionStatus::Denied));
    try {
        const JavaValue package = Java::Class(Java::HostActivity).Field("currentActivity").Call("getPackageName");
        Java::New("com.halvorn.nativepermissions.PermissionRequester").Call("requestAllPermissions", package, listener);
    } catch (const JavaError& error) {  // single permissions can be asked for all the same
        Log::WarningFormat("The permissions could not be requested: {0}", error.what());
    }
}

bool AndroidNativePermissionsService::IsPermissionGranted(const std::string& permissionName) const {
    return engine::Permissions::IsGranted(permissionName);
}

void AndroidNativePermissionsService::RequestRuntimePermission(const std::string& permission) {
    Utility::ThreadUtility::ExecuteOnMainThread(
        [permission, granted = Report(PermissionStatus::Granted), denied = Report(PermissionStatus::Denied)] {
            engine::Permissions::Request(permission, granted, denied);
        });
}

std::function<void(std::string)> AndroidNativePermissionsService::Report(PermissionStatus status) {
    return Utility::OnMainThread([self = self, status](std::string name) {
        if (self) self->PermissionRequestCompleted.Raise({name, status});
    });
}

DESCRIBE(AndroidNativePermissionsService, INativePermissionsService) {}

}  // namespace Android

DESCRIBE(INativePermissionsService, ICoreService) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Native::Permissions
