#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "sdk/foundation/assets/AssetMetadata.h"
#include "sdk/foundation/web/TargetDirectory.h"

namespace Quorvane::Assets {

/// Downloaded files, each with a side file that says for which version it came. Without the side file it doesn't count.
/// Files are named by their base path; the side file knows the extension beyond it.
class Cache {
public:
    static constexpr const char* MetaExtension = ".meta";
    static constexpr auto CacheTargetDirectory = Utility::TargetDirectory::PersistentDataPath;

    static bool ContainsFile(const std::string& relativePath);
    static bool IsCachedVersionUpToDate(const std::string& relativePath, uint32_t requiredVersion);
    /// The path of the file itself, with its extension.
    static std::string GetStoredPath(const std::string& relativePath);
    /// The same for a file fetched by its address; nothing when there is none.
    static std::optional<std::string> GetCachedFilePathForUrl(const std::string& remoteUrl, uint32_t version,
                                                              bool& isUpToDate);

    /// The file must be there already, with its extension. Throws FileError when the disk doesn't take the side file.
    static void CreateFileMeta(const std::string& relativePath, uint32_t version, const std::string& mimeType,
                               const std::string& fileExtension);
    static std::optional<AssetMetadata> LoadFileMeta(const std::string& fileMetaPath,
                                                     Utility::TargetDirectory targetDirectory = CacheTargetDirectory);

    static void MoveFile(const std::string& oldRelativePath, const std::string& newRelativePath);
    /// The file and its side file, by the base path or with the extension.
    static void DeleteFile(const std::string& relativePath, bool deleteEmptyParentDirectories);
    static void RemoveEmptyParentDirectories(const std::string& relativePath,
                                             Utility::TargetDirectory targetDirectory = CacheTargetDirectory);

    /// A volume need not record that a file is read: whoever serves one says so.
    static void MarkUsed(const std::string& relativePath);
    /// UTC.
    static engine::DateTime GetLastAccessTimeToFile(const std::string& relativePath);
    /// All files below a folder, with their extensions; none when a side file can't be read.
    static std::vector<std::string> GetFilesInDirectory(const std::string& relativePathToSearch);

private:
    static std::optional<AssetMetadata> ReadFileMeta(const std::string& fileMetaPath,
                                                     Utility::TargetDirectory targetDirectory);
    static std::string FindMetaOf(const std::string& relativePath);
    static void DeleteExistedFile(const std::string& relativePath);
};

}  // namespace Quorvane::Assets
