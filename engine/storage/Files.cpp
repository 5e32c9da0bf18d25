/*
 * Carries out work on files and folders through OpenFile and the standard library, and turns error
 * codes into FileError by way of OpenFile::Fail. Both ways of writing end in Replace, which fills
 * a file beside the target and then renames it over the target. Writing, deleting a file, creating
 * a folder and moving first refuse paths in the package; deleting a folder asks instead whether it
 * lies below the root.
 */
#include "engine/storage/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Threads.h"
#include "engine/storage/OpenFile.h"
#include "engine/storage/Paths.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

void Check(const std::error_code& error, const std::string& path) {
    if (error) OpenFile::Fail(error.value(), path);
}

void RefusePackage(const std::string& path) {
    const std::string package = Paths::Package();
    if (path == package || Paths::IsBelow(path, package))
        throw FileError(FileError::Kind::Denied, path + ": the package can't be changed");
}

void CreateFolderOf(const std::string& path) {
    const std::string folder = fs::path(path).parent_path().string();
    if (!folder.empty()) Files::CreateFolder(folder);
}

// Whole nanoseconds in one tick; it converts times in both directions.
constexpr int64_t TickNanoseconds = 1'000'000'000 / TimeSpan::PerSecond;

/// For futimens and its like: this time of last access, the time of change as it is.
std::array<timespec, 2> AccessAt(DateTime time) {
    const std::chrono::nanoseconds since((time.ticks - DateTime::UnixStart) * TickNanoseconds);
    // Rounded down, not towards zero, because the nanoseconds of a timespec must not be negative:
    // half a second before 1970 becomes -1 s and 500,000,000 ns.
    const auto seconds = std::chrono::floor<std::chrono::seconds>(since);
    return {timespec{seconds.count(), (since - seconds).count()}, timespec{0, UTIME_OMIT}};
}

// The side file stands in the target's own folder, since a rename can't cross file systems. Until
// the rename the old file is untouched, and on failure the side file is removed and the error
// passed on.
void Replace(const std::string& path, ByteView bytes, bool isSynced) {
    RefusePackage(path);
    CreateFolderOf(path);
    // Tells apart the writes of several threads, as the process id does for several processes.
    static std::atomic<int> writes = 0;
    // Another start of the game may write the same file at the same moment.
    const std::string side = path + "~" + std::to_string(getpid()) + "-" + std::to_string(++writes);
    try {
        OpenFile file(side, O_WRONLY | O_CREAT | O_TRUNC);
        file.Write(bytes);
        if (isSynced) file.Sync();
        // Closed before the rename, so that an error which shows only on closing still leaves the
        // old file in place.
        file.Close();
        if (rename(side.c_str(), path.c_str()) != 0) OpenFile::Fail(errno, path);
    } catch (...) {
        unlink(side.c_str());
        throw;
    }
    // The rename is an entry in the folder, so the folder must be synced as well to make it last.
    if (isSynced) OpenFile(fs::path(path).parent_path().string(), O_RDONLY | O_DIRECTORY).Sync();
}

bool Fits(std::string_view name, std::string_view pattern) {
    if (pattern.empty()) return name.empty();
    // A star stands for nothing, or takes one character and stays for the next: "a*c" fits "abbc"
    // after the star has taken both b's. The whole name must fit, not just a part.
    if (pattern[0] == '*') return Fits(name, pattern.substr(1)) || (!name.empty() && Fits(name.substr(1), pattern));
    return !name.empty() && (pattern[0] == '?' || pattern[0] == name[0]) && Fits(name.substr(1), pattern.substr(1));
}

}  // namespace

Bytes Files::Read(const std::string& path) {
    OpenFile file(path, O_RDONLY);
    Bytes bytes = file.ReadAll();
    // Set explicitly, because systems are often mounted so that reading doesn't always update it.
    // A failure to set it doesn't spoil the read.
    file.SetTimes(AccessAt(Clock::UtcNow()));
    return bytes;
}

std::optional<Bytes> Files::TryRead(const std::string& path) {
    try {
        return Read(path);
    } catch (const FileError& error) {
        // Just these two kinds mean that nothing is there; a denied or busy file still throws.
        if (error.kind == FileError::Kind::NotFound || error.kind == FileError::Kind::FolderMissing) return {};
        throw;
    }
}

void Files::Write(const std::string& path, ByteView bytes) {
    Replace(path, bytes, false);
}
// A device that ends with the program has no power cut to fear.
void Files::WriteSynced(const std::string& path, ByteView bytes) {
    Replace(path, bytes, !Paths::IsTemporary());
}

void Files::WriteLater(std::string path, Bytes bytes, std::function<void(std::optional<FileError>)> done) {
    // The closure owns path, bytes and callback, so the caller's own may go before the worker gets
    // to them.
    Workers::Post([path = std::move(path), bytes = std::move(bytes), done = std::move(done)] {
        std::optional<FileError> failure;
        try {
            Write(path, bytes);
        } catch (const FileError& error) {
            failure = error;
        }
        if (done) done(failure);
    });
}

bool Files::Exists(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool Files::FolderExists(const std::string& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

uint64_t Files::Length(const std::string& path) {
    std::error_code error;
    const uint64_t length = fs::file_size(path, error);
    Check(error, path);
    return length;
}

void Files::Delete(const std::string& path) {
    RefusePackage(path);
    // ENOTDIR means that a part of the path is itself a file, so nothing can lie below it.
    if (unlink(path.c_str()) != 0 && errno != ENOENT && errno != ENOTDIR) OpenFile::Fail(errno, path);
}

void Files::CreateFolder(const std::string& path) {
    RefusePackage(path);
    std::error_code error;
    fs::create_directories(path, error);
    Check(error, path);
}

void Files::Move(const std::string& from, const std::string& to) {
    RefusePackage(from);
    RefusePackage(to);
    std::error_code error;
    // The link itself is asked about, so even one that leads nowhere counts as present. Both
    // checks come before the folder is created, so a refused move leaves no new folder behind.
    if (fs::exists(fs::symlink_status(to, error))) OpenFile::Fail(EEXIST, to);
    if (!fs::exists(fs::symlink_status(from, error))) OpenFile::Fail(ENOENT, from);
    CreateFolderOf(to);
    fs::rename(from, to, error);
    Check(error, from);
}

void Files::DeleteFolder(const std::string& path) {
    fs::path folder = fs::absolute(path).lexically_normal();
    // "a/b/" has no last name; its parent path is "a/b", which does.
    if (!folder.has_filename()) folder = folder.parent_path();
    // A link on the way there leads elsewhere; the last name is the thing itself.
    std::error_code error;
    // Only the parent is resolved: if the last name is a link, the link is removed and not what it
    // leads to. The root is resolved likewise below, so that both are compared in the same form.
    folder = fs::weakly_canonical(folder.parent_path(), error) / folder.filename();
    if (error || !Paths::IsBelow(folder.string(), fs::weakly_canonical(Paths::Root()).string()))
        throw FileError(FileError::Kind::Denied, path + ": not a folder of this program");
    fs::remove_all(folder, error);
    Check(error, path);
}

// The folder is expected without a closing slash, because its length and one more are cut from
// each path: "a/b/c.txt" in "a/b" gives "c.txt".
std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern, bool deep) {
    std::vector<std::string> found;
    std::error_code error;
    fs::recursive_directory_iterator entry(folder, error);
    if (error == std::errc::no_such_file_or_directory || error == std::errc::not_a_directory) return found;
    while (!error && entry != fs::end(entry)) {
        if (entry->symlink_status().type() == fs::file_type::regular &&
            Fits(entry->path().filename().string(), pattern))
            found.push_back(entry->path().string().substr(folder.size() + 1));
        // Must come before the step, which would otherwise go down into the folder just met.
        if (!deep) entry.disable_recursion_pending();
        entry.increment(error);
    }
    // An error on the way ends the loop and is thrown here, so a partial list is not returned.
    Check(error, folder);
    std::ranges::sort(found);
    return found;
}

DateTime Files::LastAccess(const std::string& path) {
    struct stat facts;
    if (stat(path.c_str(), &facts) != 0) OpenFile::Fail(errno, path);
    return {DateTime::UnixStart + facts.st_atim.tv_sec * TimeSpan::PerSecond + facts.st_atim.tv_nsec / TickNanoseconds};
}

void Files::SetLastAccess(const std::string& path, DateTime time) {
    // Follows links, as stat does in LastAccess, and leaves the time of change alone.
    if (utimensat(AT_FDCWD, path.c_str(), AccessAt(time).data(), 0) != 0) OpenFile::Fail(errno, path);
}

}  // namespace engine
