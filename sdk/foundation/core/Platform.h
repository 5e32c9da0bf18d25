#pragma once
#include <span>
#include <string>

#include "engine/core/Static.h"

namespace Quorvane {

/// The platform that the app was built for, as the build has written it into the package.
class Platform {
public:
    static constexpr int MissingPlatformFile = -2, Unknown = 0, iOS = 1, tvOS = 2, Android = 3, Amazon = 4, Windows = 5,
                         WSAPlayer = 5, macOS = 7, WindowsStandalone = 8, Linux = 9, WebGL = 10, SamsungTV = 11,
                         Switch = 12, DedicatedServer = 13, PS4 = 14, PS5 = 15, XboxOne = 16, XboxSeries = 17;
    static constexpr const char* PlatformFileResourcePath = "Core/BuildDefines/platformInfo";

    static std::span<const int> AllPlatforms();

    static int Current();
    static std::string CurrentPlatformName() { return GetPlatformName(Current()); }
    static std::string GetPlatformName(int platform);
    static void ReloadCurrentPlatformFile();

private:
    static constexpr int notRead = -1;
    static inline engine::Static<int> current = notRead;
};

}  // namespace Quorvane
