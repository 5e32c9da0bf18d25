/*
 * Checks the permissions service with and without the Java class that asks the player. Requests go
 * out to PermissionRequester, and the outcomes come back in later frames through
 * PermissionRequestCompleted.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Java.h"
#include "engine/device/Permissions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/permissions/INativePermissionsService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Quorvane::Native::Permissions;

TEST(Permissions, CanBeAskedForOneByOneWhereTheStartCouldNot) {
    BringOwnNeighbours("sdk_privacy_analytics_permissions");
    Java::Remove("com.halvorn.nativepermissions.PermissionRequester");
    // The request at the start cannot be made here, yet the service must still count as
    // initialized.
    EXPECT_TRUE(Core::GetService<INativePermissionsService>()->IsInitialized());
}

TEST(Permissions, AreAskedForAtTheStartAndOneByOne) {
    BringOwnNeighbours("sdk_privacy_analytics_permissions");
    // Only the camera is refused; the microphone and the notifications, about which nothing is
    // decided here, come out as granted.
    engine::Permissions::Decide("camera", false);
    auto& permissions = *Core::GetService<INativePermissionsService>();
    std::vector<std::string> heard;
    permissions.PermissionRequestCompleted.Subscribe([&](const NativePermission& permission) {
        heard.push_back(permission.Name + (permission.Status == PermissionStatus::Granted ? " granted" : " denied"));
    });
    // Obtaining the service was enough to send the request for all permissions; no frame has run
    // yet.
    EXPECT_THAT(PhoneCalls("PermissionRequester"),
                testing::Contains(testing::StartsWith("requestAllPermissions(\"com.demo.game\"")));
    // Lets the request from the start end first, so that the notifications are heard before the
    // two single requests.
    RunFrames(5);
    permissions.RequestRuntimePermission("camera");
    permissions.RequestRuntimePermission("microphone");
    RunFrames(5);
    EXPECT_THAT(heard, testing::ElementsAre("android.permission.POST_NOTIFICATIONS granted", "camera denied",
                                            "microphone granted"));
    EXPECT_FALSE(permissions.IsPermissionGranted("camera"));
    EXPECT_TRUE(permissions.IsPermissionGranted("microphone"));
}
