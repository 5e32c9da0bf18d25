/*
 * Serves the app's version from one asset, looked up on first use and then kept. The text getters
 * fall back to the default texts when there is no asset. The numeric getters parse those texts
 * once and keep the result, and the setters do nothing without an asset.
 */
#include "game/core/ui/VersionInfo.h"

#include "engine/core/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/text/Parse.h"

using namespace engine;

VersionInfo* VersionInfo::Instance() {
    // A failed lookup leaves the reference null, so the next call looks again.
    if (!instance) instance = Resources::Find<VersionInfo>(configPath);
    return instance;
}

std::string VersionInfo::VersionString() {
    return Instance() ? instance->versionString : defVersion;
}
std::string VersionInfo::iOSNumber() {
    return Instance() ? instance->buildNumberString : defBuildVersion;
}
std::string VersionInfo::AndroidNumber() {
    return Instance() ? instance->bundleVersionCode : defBuildVersion;
}

const std::vector<int>& VersionInfo::VersionValue() {
    // "1.12.3" becomes 1, 12 and 3; a part that is no whole number counts as 0.
    if (_versionValue.empty())
        for (const auto part : std::views::split(VersionString(), '.'))
            _versionValue.push_back(ParseWhole<int>(std::string_view(part.begin(), part.end())).value_or(0));
    return _versionValue;
}

int VersionInfo::BuildVersionValue() {
    if (_buildVersionValue == -1) _buildVersionValue = ParseWhole<int>(BuildVersionString()).value_or(0);
    return _buildVersionValue;
}

void VersionInfo::SetVersionString(std::string version) {
    // The stored text gets a dot in each case: "1,2" becomes "1.2", "3" becomes "3.0" and an empty
    // one the default.
    std::ranges::replace(version, ',', '.');
    if (version.empty())
        version = defVersion;
    else if (version.find('.') == std::string::npos)
        version += ".0";
    if (Instance()) instance->versionString = version;
}

void VersionInfo::SetiOSNumber(const std::string& number) {
    if (Instance()) instance->buildNumberString = number.empty() ? defBuildVersion : number;
}

void VersionInfo::SetAndroidNumber(const std::string& number) {
    if (Instance()) instance->bundleVersionCode = number.empty() ? defBuildVersion : number;
}

bool VersionInfo::CanSaveAsset(const std::string& version, const std::string& iOSNumber,
                               const std::string& androidNumber) {
    return Instance() && (instance->versionString != version || instance->buildNumberString != iOSNumber ||
                          instance->bundleVersionCode != androidNumber);
}

DESCRIBE(VersionInfo, Asset) {
    FIELDS(versionString, buildNumberString, bundleVersionCode);
}
