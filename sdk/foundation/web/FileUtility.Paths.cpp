/*
 * Builds and adjusts paths without opening a file. GetGlobalPathToFile is the gate for paths
 * relative to an app folder: RootOf names the folder and Paths::Inside refuses what leaves it. The
 * other functions work on the text of a path or web address.
 */
#include <regex>

#include "engine/net/Url.h"
#include "engine/storage/Paths.h"
#include "engine/text/Text.h"
#include "sdk/foundation/core/Application.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;

namespace Quorvane::Utility {

// Global has no root and would throw here, so GetGlobalPathToFile must deal with it first.
static std::string RootOf(TargetDirectory directory) {
    switch (directory) {
        case TargetDirectory::DataPath:
            return Engine::Application::DataPath();
        case TargetDirectory::PersistentDataPath:
            return Engine::Application::PersistentDataPath();
        case TargetDirectory::Cache:
            return Engine::Application::TemporaryCachePath();
        case TargetDirectory::StreamingAssets:
            return Engine::Application::StreamingAssetsPath();
        default:
            throw std::out_of_range("targetDirectory");
    }
}

std::string FileUtility::GetGlobalPathToFile(const std::string& relativePath, TargetDirectory targetDirectory) {
    // A global path is returned as it came, without the check below.
    if (targetDirectory == TargetDirectory::Global) return relativePath;
    if (auto path = Paths::Inside(RootOf(targetDirectory), relativePath)) return *path;
    throw std::invalid_argument("The path '" + relativePath + "' leads out of its folder");
}

std::string FileUtility::CombinePath(const std::vector<std::string>& paths) {
    std::string combined;
    for (const std::string& part : paths) {
        // Empty parts are skipped so that they add no separator: "a", "", "b/", "c" gives "a/b/c".
        if (part.empty()) continue;
        if (!combined.empty() && !combined.ends_with(DirectorySeparatorString)) combined += DirectorySeparatorString;
        combined += part;
    }
    return combined;
}

std::string FileUtility::FixPathFileProtocol(const std::string& filePath) {
    return filePath.find("://") == std::string::npos ? FileProtocol + filePath : filePath;
}

std::string FileUtility::GetFilePathInBaseApk(const std::string& streamingAssetsFilePath) {
    // Matches a package's file name with the slash before it:
    // "/app/split_assets.apk!/assets/a.txt" becomes "/app/base.apk!/assets/a.txt". Static, so the
    // expression is compiled once.
    static const std::regex packageName(R"(/[A-Za-z0-9_.]*\.apk)");
    return std::regex_replace(streamingAssetsFilePath, packageName, "/base.apk");
}

std::string FileUtility::GetFileNameFromUrl(std::string_view url) {
    constexpr std::string_view plain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789._-";
    const auto parts = Url::Parse(url);
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, which takes the whole path.
    const std::string name = parts ? parts->path.substr(parts->path.rfind('/') + 1) : "";
    // The last condition rejects an empty name as well as "." and "..", which would name a folder.
    // A "%" or a space isn't in the plain set either, so such names are replaced by the decimal
    // hash of the address.
    const bool isPlain =
        name.size() <= 100 && name.find_first_not_of(plain) == name.npos && name.find_first_not_of('.') != name.npos;
    return isPlain ? name : std::to_string(uint32_t(Hash32(url)));
}

}  // namespace Quorvane::Utility
