#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/permissions/INativePermissionsService.h"

namespace Quorvane::Native::Permissions::Android {

class AndroidNativePermissionsService : public CoreService<INativePermissionsService> {
public:
    bool IsPermissionGranted(const std::string& permissionName) const override;
    void RequestRuntimePermission(const std::string& permission) override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::Native::Permissions::Android
