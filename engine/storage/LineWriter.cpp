#include "engine/storage/LineWriter.h"

#include <fcntl.h>

#include <filesystem>

#include "engine/storage/Files.h"

namespace engine {

static const std::string& WithFolder(const std::string& path) {
    Files::CreateFolder(std::filesystem::path(path).parent_path().string());
    return path;
}

LineWriter::LineWriter(const std::string& path) : file(WithFolder(path), O_WRONLY | O_CREAT | O_APPEND) {}

// One write for the whole line: writers of the same file never mix.
void LineWriter::Add(std::string_view line) {
    file.Write(std::string(line) + "\n");
}

}  // namespace engine
