#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/permissions/INativePermissionsService.h"

namespace Quorvane::Native::Permissions::Android {

/// Asks the player for all permissions of the app when it starts.
class AndroidNativePermissionsService : public CoreService<INativePermissionsService> {
public:
    bool IsPermissionGranted(const std::string& permissionName) const override;
    void RequestRuntimePermission(const std::string& permission) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    /// Hands an outcome on to the subscribers, on the main thread.
    std::function<void(std::string)> Report(PermissionStatus status);

    const engine::Ref<AndroidNativePermissionsService> self = this;  // other threads may copy it, but not make one
};

}  // namespace Quorvane::Native::Permissions::Android
