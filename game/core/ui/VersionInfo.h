#pragma once
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Static.h"

/// The version of the app, written into its package.
class VersionInfo : public engine::Asset {
public:
    static constexpr const char* configPath = "VersionInfo/VersionInfoConfig";
    static constexpr const char* defVersion = "0.0";
    static constexpr const char* defBuildVersion = "0";

    std::string versionString = defVersion;
    std::string buildNumberString = defBuildVersion;  ///< of iOS
    std::string bundleVersionCode = defBuildVersion;  ///< of Android

    /// Null when the package has none.
    static VersionInfo* Instance();

    static std::string VersionString();
    static std::string iOSNumber();
    static std::string AndroidNumber();
    static std::string BuildVersionString() { return AndroidNumber(); }
    /// The numbers between the dots.
    static const std::vector<int>& VersionValue();
    static int BuildVersionValue();

    // For packaging; they bring the texts into form.
    static void SetVersionString(std::string version);
    static void SetiOSNumber(const std::string& number);
    static void SetAndroidNumber(const std::string& number);
    /// Whether there is a record that differs.
    static bool CanSaveAsset(const std::string& version, const std::string& iOSNumber,
                             const std::string& androidNumber);

    const std::string& platformVersionString() const { return bundleVersionCode; }

private:
    static inline engine::Static<engine::Ref<VersionInfo>> instance;
    static inline engine::Static<std::vector<int>> _versionValue;
    static inline engine::Static<int> _buildVersionValue{-1};  ///< -1 = not read yet
};
