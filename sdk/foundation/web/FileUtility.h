#pragma once
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/Bytes.h"
#include "sdk/foundation/web/TargetDirectory.h"

namespace Quorvane::Utility {

/// Whole files by their path below one of the app's folders. What can be expected to go wrong (a missing file, no
/// permission, a full disk) isn't logged: reading gives nothing and changing gives false. Other errors are thrown.
/// The same holds for a path that leads out of its folder. Any thread; two at once must not use the same file.
class FileUtility {
public:
    static constexpr const char* FileProtocol = "file://";
    static constexpr const char* DirectorySeparatorString = "/";

    /// Throws `std::invalid_argument` for a path that is absolute or leads out of the folder.
    static std::string GetGlobalPathToFile(const std::string& relativePath, TargetDirectory targetDirectory);

    /// A packaged file must also have content.
    static bool FileExists(const std::string& relativePath, TargetDirectory targetDirectory);
    static bool DirectoryExists(const std::string& relativeDirectory, TargetDirectory targetDirectory);

    static std::optional<engine::Bytes> ReadBinaryFile(const std::string& relativePath,
                                                       TargetDirectory targetDirectory);
    /// Every line of a packaged file ends with a line break. Throws without permission and for a refused path.
    static std::optional<std::string> ReadTextFile(const std::string& relativePath, TargetDirectory targetDirectory);

    /// The folder is made when it is missing. A reader sees the old file or the new one, never a part.
    static bool WriteBinaryFile(const std::string& relativePath, engine::ByteView data,
                                TargetDirectory targetDirectory);
    static bool WriteTextFile(const std::string& relativePath, const std::string& text,
                              TargetDirectory targetDirectory) {
        return WriteBinaryFile(relativePath, text, targetDirectory);
    }
    /// `callback` learns on another thread whether the file was written.
    static void WriteBinaryFileAsync(const std::string& relativePath, engine::Bytes data,
                                     TargetDirectory targetDirectory, std::function<void(bool written)> callback = {});
    static void WriteTextFileAsync(const std::string& relativePath, const std::string& text,
                                   TargetDirectory targetDirectory, std::function<void(bool written)> callback = {}) {
        WriteBinaryFileAsync(relativePath, {text.begin(), text.end()}, targetDirectory, std::move(callback));
    }

    /// True when there is no such file any more. Throws without permission and for a refused path.
    static bool DeleteFile(const std::string& relativePath, TargetDirectory targetDirectory);
    /// An existing file at the new path stays.
    static bool MoveFile(const std::string& oldRelativePath, const std::string& newRelativePath,
                         TargetDirectory targetDirectory);
    /// The same over an existing file.
    static bool ReplaceFile(const std::string& oldRelativePath, const std::string& newRelativePath,
                            TargetDirectory targetDirectory);
    static bool CreateDirectory(const std::string& relativePath, TargetDirectory targetDirectory);
    /// With everything inside.
    static bool DeleteDirectory(const std::string& relativePath, TargetDirectory targetDirectory);

    static std::string CombinePath(const std::vector<std::string>& paths);
    static std::string FixPathFileProtocol(const std::string& filePath);
    /// An app in several packages has its files in the base one.
    static std::string GetFilePathInBaseApk(const std::string& streamingAssetsFilePath);
    /// The last part of a web address when that is a plain file name, else one made from the whole address.
    static std::string GetFileNameFromUrl(std::string_view url);

    static constexpr uint32_t GetHResultFromErrorCode(uint32_t code) { return code | 0x80070000; }
    static constexpr uint32_t GetErrorCodeFromHresult(uint32_t hResult) { return hResult ^ 0x80070000; }

    /// False for an error that can be expected; any other is thrown again.
    static bool HandleIoException(const std::exception& exception);
};

}  // namespace Quorvane::Utility
