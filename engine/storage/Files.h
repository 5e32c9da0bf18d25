#pragma once
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/storage/Bytes.h"

namespace engine {

/// A file or folder that could not be used.
struct FileError : std::runtime_error {
    /// The values are the platform codes that callers test.
    enum class Kind {
        NotFound = 2,
        FolderMissing = 3,
        Denied = 5,
        OutOfMemory = 14,
        Other = 31,
        Busy = 32,
        Exists = 80,
        Full = 112
    };

    FileError(Kind kind, const std::string& text) : std::runtime_error(text), kind(kind) {}
    int Code() const { return int(kind); }

    Kind kind;
};

/// Files and folders by absolute path. Failures throw FileError; whatever lies in the package can't be changed.
/// Any thread; two at once must not use the same file.
class Files {
public:
    /// The whole file. Reading stamps its time of last access.
    static Bytes Read(const std::string& path);
    /// Nothing for a missing file.
    static std::optional<Bytes> TryRead(const std::string& path);

    /// Creates the folders; a reader sees the old file or the new one, never a part.
    static void Write(const std::string& path, ByteView bytes);
    /// The same, and it is on the disk when the call returns.
    static void WriteSynced(const std::string& path, ByteView bytes);
    /// The same on a worker, where `done` gets the error or nothing.
    static void WriteLater(std::string path, Bytes bytes, std::function<void(std::optional<FileError>)> done = {});

    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    static uint64_t Length(const std::string& path);
    /// A missing file is fine.
    static void Delete(const std::string& path);
    static void CreateFolder(const std::string& path);
    /// Creates the target's folder. An existing target stays and is an error.
    static void Move(const std::string& from, const std::string& to);
    /// The folder with all inside, links as such. Denied for anything that is not below `Paths::Root()`.
    static void DeleteFolder(const std::string& path);

    /// Files whose names fit a pattern of `*` and `?`, as paths relative to the folder, sorted by bytes.
    /// Links are left out; a missing folder has none.
    static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*", bool deep = false);

    /// UTC.
    static DateTime LastAccess(const std::string& path);
    static void SetLastAccess(const std::string& path, DateTime time);
};

}  // namespace engine
