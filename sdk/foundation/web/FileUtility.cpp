/*
 * Reads, writes, moves and deletes files below the app's folders. Changing operations first refuse
 * the packaged folder, then resolve the path and do the work inside Try or TryPermitted. These two
 * decide which errors become an empty result and which reach the caller, with HandleIoException as
 * the common judge of disk errors. Reading goes through Read, which knows the second place where a
 * packaged file may be. No state is shared between calls.
 */
#include "sdk/foundation/web/FileUtility.h"

#include <filesystem>

#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/text/Text.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Utility {

namespace {

/// What the work gives, or nothing after an error that can be expected.
template <class Work>
std::invoke_result_t<Work> Try(Work work) {
    try {
        return work();
    } catch (const std::exception& error) {
        // Throws again for an unexpected disk error. Otherwise the empty value is returned: false
        // for a bool, nothing for an optional. Exceptions that aren't a FileError, such as the one
        // for a refused path, end up there too.
        FileUtility::HandleIoException(error);
        return {};
    }
}

/// The same for operations that only expect errors of the disk: no permission and a refused path come out.
template <class Work>
std::invoke_result_t<Work> TryPermitted(Work work) {
    try {
        return work();
    } catch (const FileError& error) {
        // Must come before HandleIoException, which counts Denied among the expected errors and
        // would hide it.
        if (error.kind == FileError::Kind::Denied) throw;
        FileUtility::HandleIoException(error);
        return {};
    }
}

bool IsPackaged(TargetDirectory directory) {
    return directory == TargetDirectory::StreamingAssets;
}

// Logs as well as answers, so it should be asked once per operation. Callers put it before the
// work, so a refused write doesn't touch the disk.
bool CanWrite(TargetDirectory directory) {
    if (IsPackaged(directory)) Log::Error("You can't write to Streaming assets in runtime!");
    return !IsPackaged(directory);
}

bool CanModify(TargetDirectory directory) {
    if (IsPackaged(directory)) Log::Error("You can't modify Streaming Assets in runtime!");
    return !IsPackaged(directory);
}

bool HasParent(const std::string& path) {
    // A bare "save.dat" has no parent. Such a path can come from the Global directory, which is
    // passed on unchanged.
    const bool has = std::filesystem::path(path).has_parent_path();
    if (!has) Log::Error("Can't get parent directory of target path " + path);
    return has;
}

std::optional<Bytes> Read(const std::string& relativePath, TargetDirectory directory) {
    const std::string path = FileUtility::GetGlobalPathToFile(relativePath, directory);
    auto bytes = Files::TryRead(path);
    // The second attempt is for packaged files alone, whose path may name a split package while
    // the file is in the base one.
    if (!bytes && IsPackaged(directory)) bytes = Files::TryRead(FileUtility::GetFilePathInBaseApk(path));
    return bytes;
}

/// Each line followed by "\n", whatever ended it before.
std::string WithLineBreaks(std::string_view text) {
    std::string lines;
    for (size_t i = 0; i < text.size(); ++i) {
        // Drops the "\r" of a pair and lets the next round add its "\n"; a lone "\r" becomes "\n"
        // below. So "a\r\nb\rc" gives "a\nb\nc\n". At the last character substr returns just that
        // one, so nothing is read past the end.
        if (text.substr(i, 2) == "\r\n") continue;
        lines += text[i] == '\r' ? '\n' : text[i];
    }
    // Empty text stays empty and gets no line break.
    if (!lines.empty() && lines.back() != '\n') lines += '\n';
    return lines;
}

}  // namespace

// Either returns false or throws; no path returns true.
bool FileUtility::HandleIoException(const std::exception& exception) {
    using enum FileError::Kind;
    const auto* error = dynamic_cast<const FileError*>(&exception);
    if (!error) return false;
    for (const FileError::Kind expected : {NotFound, FolderMissing, Denied, OutOfMemory, Busy, Full})
        if (error->kind == expected) return false;
    // Throws a copy of the given error, so it doesn't depend on being called inside a catch block.
    throw *error;
}

bool FileUtility::FileExists(const std::string& relativePath, TargetDirectory targetDirectory) {
    return Try([&] {
        if (!IsPackaged(targetDirectory)) return Files::Exists(GetGlobalPathToFile(relativePath, targetDirectory));
        // Reads the whole packaged file to learn whether it is there, which costs as much as
        // loading it.
        const auto bytes = Read(relativePath, targetDirectory);
        return bytes && !bytes->empty();
    });
}

bool FileUtility::DirectoryExists(const std::string& relativeDirectory, TargetDirectory targetDirectory) {
    return Try([&] { return Files::FolderExists(GetGlobalPathToFile(relativeDirectory, targetDirectory)); });
}

std::optional<Bytes> FileUtility::ReadBinaryFile(const std::string& relativePath, TargetDirectory targetDirectory) {
    return Try([&] { return Read(relativePath, targetDirectory); });
}

std::optional<std::string> FileUtility::ReadTextFile(const std::string& relativePath, TargetDirectory targetDirectory) {
    // Differs from ReadBinaryFile, where a lack of permission and a refused path also end as an
    // empty result.
    const auto bytes = TryPermitted([&] { return Read(relativePath, targetDirectory); });
    if (!bytes) return {};
    std::string text = Text::Decode(ByteView(*bytes).AsText());
    return IsPackaged(targetDirectory) ? WithLineBreaks(text) : text;
}

bool FileUtility::WriteBinaryFile(const std::string& relativePath, ByteView data, TargetDirectory targetDirectory) {
    return CanWrite(targetDirectory) && Try([&] {
               // Resolved inside Try, so a path that leads out of its folder gives false instead
               // of an exception.
               const std::string path = GetGlobalPathToFile(relativePath, targetDirectory);
               if (!HasParent(path)) return false;
               Files::Write(path, data);
               return true;
           });
}

void FileUtility::WriteBinaryFileAsync(const std::string& relativePath, Bytes data, TargetDirectory targetDirectory,
                                       std::function<void(bool written)> callback) {
    // Wraps the callback so that an empty one can be reported to as well.
    const auto report = [callback = std::move(callback)](bool written) {
        if (callback) callback(written);
    };
    const bool isStarted =
        CanWrite(targetDirectory) && Try([&] {
            const std::string path = GetGlobalPathToFile(relativePath, targetDirectory);
            if (!HasParent(path)) return false;
            // Captures report by value, because the write may finish after this function has
            // returned. The data is moved, not copied, and must not be used below.
            Files::WriteLater(path, std::move(data), [report](const auto& error) { report(!error); });
            return true;
        });
    // A write that was refused or couldn't start is reported here, on the caller's thread and
    // before the function returns.
    if (!isStarted) report(false);
}

bool FileUtility::DeleteFile(const std::string& relativePath, TargetDirectory targetDirectory) {
    return CanModify(targetDirectory) && TryPermitted([&] {
               Files::Delete(GetGlobalPathToFile(relativePath, targetDirectory));
               return true;
           });
}

bool FileUtility::MoveFile(const std::string& oldRelativePath, const std::string& newRelativePath,
                           TargetDirectory targetDirectory) {
    // Asked first so that a packaged folder is refused with one log entry, before either file is
    // looked up.
    if (!CanModify(targetDirectory) || !FileExists(oldRelativePath, targetDirectory)) return false;
    if (FileExists(newRelativePath, targetDirectory)) {
        Log::Error("Cannot move file to the occupied path.");
        return false;
    }
    // The rename in there replaces an existing file, so the check above is what protects the new
    // path. It holds as long as no one else creates that file in between.
    return ReplaceFile(oldRelativePath, newRelativePath, targetDirectory);
}

bool FileUtility::ReplaceFile(const std::string& oldRelativePath, const std::string& newRelativePath,
                              TargetDirectory targetDirectory) {
    return CanModify(targetDirectory) && Try([&] {
               const std::string path = GetGlobalPathToFile(newRelativePath, targetDirectory);
               if (!HasParent(path)) return false;
               // A rename doesn't create missing folders. The new folder stays even when the
               // rename then fails.
               Files::CreateFolder(std::filesystem::path(path).parent_path().string());
               std::error_code error;  // a missing file among others
               std::filesystem::rename(GetGlobalPathToFile(oldRelativePath, targetDirectory), path, error);
               // Failures of the rename come as a code, so they all give false, even kinds that
               // HandleIoException would throw.
               return !error;
           });
}

bool FileUtility::CreateDirectory(const std::string& relativePath, TargetDirectory targetDirectory) {
    return CanModify(targetDirectory) && Try([&] {
               Files::CreateFolder(GetGlobalPathToFile(relativePath, targetDirectory));
               return true;
           });
}

bool FileUtility::DeleteDirectory(const std::string& relativePath, TargetDirectory targetDirectory) {
    // With Try, a lack of permission gives false here, while DeleteFile throws it.
    return CanModify(targetDirectory) && Try([&] {
               Files::DeleteFolder(GetGlobalPathToFile(relativePath, targetDirectory));
               return true;
           });
}

}  // namespace Quorvane::Utility
