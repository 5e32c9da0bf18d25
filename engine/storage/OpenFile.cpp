/*
 * Wraps a file descriptor of the system from opening to closing. Calls that fail go to Fail, which
 * sorts the error code into a kind of FileError and adds the path and the system's message.
 * Reading and writing go on until all bytes are through, since one system call may handle fewer.
 */
#include "engine/storage/OpenFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <utility>

#include "engine/storage/Files.h"

namespace engine {

static FileError::Kind KindOfFailure(int code, const std::string& path) {
    switch (code) {
        case ENOENT: {
            // The system has one code for a missing file and a missing folder, so the parent is
            // looked up to tell them apart.
            std::error_code ignored;
            return std::filesystem::is_directory(std::filesystem::path(path).parent_path(), ignored)
                       ? FileError::Kind::NotFound
                       : FileError::Kind::FolderMissing;
        }
        case ENOTDIR:
            return FileError::Kind::FolderMissing;
        case EACCES:
        case EPERM:
        case EROFS:
        case EISDIR:
            return FileError::Kind::Denied;
        case ENOMEM:
            return FileError::Kind::OutOfMemory;
        case EBUSY:
        case ETXTBSY:
            return FileError::Kind::Busy;
        case EEXIST:
            return FileError::Kind::Exists;
        case ENOSPC:
        case EDQUOT:
            return FileError::Kind::Full;
        default:
            return FileError::Kind::Other;
    }
}

void OpenFile::Fail(int code, const std::string& path) {
    throw FileError(KindOfFailure(code, path), path + ": " + std::generic_category().message(code));
}

OpenFile::OpenFile(std::string given, int flags) : path(std::move(given)) {
    // Programs started from this one don't inherit the descriptor. The mode counts only for a file
    // that is created, and the process's umask narrows it.
    file = open(path.c_str(), flags | O_CLOEXEC, 0666);
    if (file < 0) Fail(errno, path);
}

OpenFile::~OpenFile() {
    if (file >= 0) close(file);
}

Bytes OpenFile::ReadAll() {
    struct stat facts;
    if (fstat(file, &facts) != 0) Fail(errno, path);
    Bytes bytes(size_t(facts.st_size) + 1);  // one more, to meet the end with the first read
    size_t length = 0;
    while (true) {
        const ssize_t count = read(file, bytes.data() + length, bytes.size() - length);
        // A signal came before any byte was read; nothing is lost by asking again.
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) Fail(errno, path);
        if (count == 0) break;
        length += size_t(count);
        // Reached when the file holds more than its stated size: with a size of 0 the room grows
        // from 1 byte to 2, 4 and so on.
        if (length == bytes.size()) bytes.resize(length * 2);
    }
    bytes.resize(length);
    return bytes;
}

void OpenFile::Write(ByteView bytes) {
    for (size_t done = 0; done < bytes.size();) {
        const ssize_t count = write(file, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) Fail(errno, path);
        done += size_t(count);
    }
}

void OpenFile::Sync() {
    if (fsync(file) != 0 && errno != EINVAL) Fail(errno, path);  // some places can't be synced at all
}

void OpenFile::Close() {
    // The descriptor is given up before the result is known, so the destructor won't close it a
    // second time even when this throws.
    if (close(std::exchange(file, -1)) != 0) Fail(errno, path);
}

void OpenFile::SetTimes(const std::array<timespec, 2>& times) {
    (void)futimens(file, times.data());
}

}  // namespace engine
