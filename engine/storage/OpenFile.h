#pragma once
#include <array>
#include <ctime>
#include <string>

#include "engine/storage/Bytes.h"

namespace engine {

/// A file of the system, closed at the end of its scope. Failures throw FileError.
class OpenFile {
public:
    OpenFile(std::string path, int flags);
    OpenFile(const OpenFile&) = delete;
    ~OpenFile();

    Bytes ReadAll();
    void Write(ByteView bytes);
    void Sync();
    /// Some failures of writing show only here.
    void Close();
    /// Access and change; a read-only place keeps its own.
    void SetTimes(const std::array<timespec, 2>& times);

    [[noreturn]] static void Fail(int code, const std::string& path);

private:
    std::string path;
    int file;
};

}  // namespace engine
