#pragma once
#include <string>
#include <string_view>

#include "engine/storage/OpenFile.h"

namespace engine {

/// Appends lines to a text file; each is there for every reader when `Add` returns. Failures throw FileError.
class LineWriter {
public:
    /// Creates the folders and the file.
    explicit LineWriter(const std::string& path);

    void Add(std::string_view line);

private:
    OpenFile file;
};

}  // namespace engine
