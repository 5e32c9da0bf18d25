#include "sdk/foundation/assets/Cache.h"

#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/storage/Files.h"
#include "sdk/foundation/assets/AssetsUtility.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;

namespace Quorvane::Assets {

static bool Exists(const std::string& relativePath) {
    return FileUtility::FileExists(relativePath, Cache::CacheTargetDirectory);
}
static std::string GlobalPath(const std::string& relativePath) {
    return FileUtility::GetGlobalPathToFile(relativePath, Cache::CacheTargetDirectory);
}

bool Cache::ContainsFile(const std::string& relativePath) {
    return Exists(relativePath + MetaExtension) && Exists(GetStoredPath(relativePath));
}

std::string Cache::GetStoredPath(const std::string& relativePath) {
    const auto metadata = LoadFileMeta(relativePath + MetaExtension);
    return metadata ? relativePath + metadata->fileExtension : relativePath;
}

/// `what`: the resource as the warning names it.
static bool IsRecentEnough(const AssetMetadata& metadata, uint32_t requiredVersion, const std::string& what) {
    if (metadata.fileVersion > requiredVersion)
        Log::WarningFormat(
            "Cached resource {0} version is higher than required. It can cause unexpected error in "
            "future updates.",
            what);
    return metadata.fileVersion >= requiredVersion;
}

bool Cache::IsCachedVersionUpToDate(const std::string& relativePath, uint32_t requiredVersion) {
    if (!ContainsFile(relativePath)) return false;
    if (const auto metadata = LoadFileMeta(relativePath + MetaExtension))
        return IsRecentEnough(*metadata, requiredVersion, "'" + relativePath + "'");
    Log::WarningFormat("Checking version of file {0}, but it does not exist!", relativePath);
    return false;
}

static void WarnOfMeta(const FileError& error) {
    if (error.kind == FileError::Kind::Denied)
        Log::WarningFormat("Could not read meta file due to: {0}.", error.what());
    else
        Log::WarningFormat(
            "Could not read meta file due to unknown IO exception: {0} {1}. Please report if this issue "
            "persists.",
            error.Code(), error.what());
}

std::optional<std::string> Cache::GetCachedFilePathForUrl(const std::string& remoteUrl, uint32_t version,
                                                          bool& isUpToDate) {
    const std::string path = AssetsUtility::GetTemporaryCachePathForUrl(remoteUrl);
    std::optional<AssetMetadata> metadata;
    try {
        metadata = ReadFileMeta(path + MetaExtension, CacheTargetDirectory);
    } catch (const FileError& error) {
        if (error.kind == FileError::Kind::Denied)
            Log::WarningFormat("{0}: {1} for url `{2}` during cache retrieval.", "UnauthorizedAccessException",
                               error.what(), remoteUrl);
        else
            WarnOfMeta(error);
    }
    isUpToDate = false;
    if (!metadata || !Exists(path + metadata->fileExtension)) return {};
    isUpToDate = IsRecentEnough(*metadata, version, "for URL '" + remoteUrl + "'");
    return path + metadata->fileExtension;
}

void Cache::CreateFileMeta(const std::string& relativePath, uint32_t version, const std::string& mimeType,
                           const std::string& fileExtension) {
    if (!Exists(relativePath + fileExtension))
        throw std::logic_error("Meta file cannot be created for non existing file: \"" + relativePath + "\".");
    Files::Write(GlobalPath(relativePath + MetaExtension),
                 Json::SerializeToString(AssetMetadata{version, mimeType, fileExtension}));
}

std::optional<AssetMetadata> Cache::ReadFileMeta(const std::string& fileMetaPath, TargetDirectory targetDirectory) {
    try {
        const auto text = FileUtility::ReadTextFile(fileMetaPath, targetDirectory);
        if (text && !text->empty()) return Json::DeserializeFromString<AssetMetadata>(*text);
    } catch (const InvalidJsonFormatException& error) {
        Log::WarningFormat("Could not read meta file due to: {0}.", error.what());
    }
    return {};
}

std::optional<AssetMetadata> Cache::LoadFileMeta(const std::string& fileMetaPath, TargetDirectory targetDirectory) {
    try {
        return ReadFileMeta(fileMetaPath, targetDirectory);
    } catch (const FileError& error) {
        WarnOfMeta(error);
        return {};
    }
}

void Cache::MoveFile(const std::string& oldRelativePath, const std::string& newRelativePath) {
    if (!ContainsFile(oldRelativePath)) return;
    const std::string stored = GetStoredPath(oldRelativePath);
    const std::string extension = stored.substr(oldRelativePath.size());
    if (!FileUtility::ReplaceFile(stored, newRelativePath + extension, CacheTargetDirectory)) return;
    FileUtility::ReplaceFile(oldRelativePath + MetaExtension, newRelativePath + MetaExtension, CacheTargetDirectory);
}

/// The side file may bear the whole name of the file, or that without its extension.
std::string Cache::FindMetaOf(const std::string& relativePath) {
    const std::string extension = std::filesystem::path(relativePath).extension().string();
    const std::string base = relativePath.substr(0, relativePath.size() - extension.size());
    if (!Exists(relativePath + MetaExtension))
        if (const auto metadata = LoadFileMeta(base + MetaExtension); metadata && metadata->fileExtension == extension)
            return base + MetaExtension;
    return relativePath + MetaExtension;
}

void Cache::DeleteFile(const std::string& relativePath, bool deleteEmptyParentDirectories) {
    const std::string stored = GetStoredPath(relativePath);
    DeleteExistedFile(FindMetaOf(relativePath));
    DeleteExistedFile(stored);
    DeleteExistedFile(relativePath);
    if (deleteEmptyParentDirectories) RemoveEmptyParentDirectories(relativePath);
}

void Cache::DeleteExistedFile(const std::string& relativePath) {
    if (!Exists(relativePath)) return;
    try {
        FileUtility::DeleteFile(relativePath, CacheTargetDirectory);
    } catch (const FileError& error) {
        Log::WarningFormat(
            "Error while deleting file '{0}', because of IO Exception: {1} {2} Please report if this "
            "issue persists.",
            relativePath, error.Code(), error.what());
    }
}

void Cache::RemoveEmptyParentDirectories(const std::string& relativePath, TargetDirectory targetDirectory) {
    for (std::filesystem::path folder = relativePath; !folder.empty(); folder = folder.parent_path()) {
        if (!FileUtility::DirectoryExists(folder.string(), targetDirectory)) continue;
        std::error_code error;
        std::filesystem::remove(FileUtility::GetGlobalPathToFile(folder.string(), targetDirectory), error);
        if (error) return;  // it has entries, and so have those above it
    }
}

void Cache::MarkUsed(const std::string& relativePath) {
    try {
        Files::SetLastAccess(GlobalPath(relativePath), Clock::UtcNow());
    } catch (const FileError& error) {
        Log::Warning(error.what());
    }
}

DateTime Cache::GetLastAccessTimeToFile(const std::string& relativePath) {
    return Files::LastAccess(GlobalPath(relativePath));
}

std::vector<std::string> Cache::GetFilesInDirectory(const std::string& relativePathToSearch) {
    std::vector<std::string> found;
    try {
        for (const std::string& metaPath : Files::List(GlobalPath(relativePathToSearch), "*.meta", true)) {
            const std::string path = relativePathToSearch + "/" + metaPath;
            if (const auto metadata = ReadFileMeta(path, CacheTargetDirectory))
                found.push_back(path.substr(0, path.size() - std::strlen(MetaExtension)) + metadata->fileExtension);
        }
        return found;
    } catch (const FileError& error) {
        WarnOfMeta(error);
        return {};
    }
}

DESCRIBE(AssetMetadata) {
    FIELDS(fileVersion, mimeType, fileExtension);
}

}  // namespace Quorvane::Assets
