#pragma once
#include <string>

#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Native::Permissions {

enum class PermissionStatus { Granted, Denied };

struct NativePermission {
    std::string Name;  ///< "android.permission.POST_NOTIFICATIONS"
    PermissionStatus Status;
};

/// What the player allows the app to do on the phone.
class INativePermissionsService : public ICoreService {
public:
    engine::Event<NativePermission> PermissionRequestCompleted;

    virtual bool IsPermissionGranted(const std::string& permissionName) const = 0;
    virtual void RequestRuntimePermission(const std::string& permission) = 0;
};

}  // namespace Quorvane::Native::Permissions
