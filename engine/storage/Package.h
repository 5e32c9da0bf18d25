#pragma once
#include <string>
#include <string_view>

#include "engine/core/FormatError.h"

namespace engine {

/// The packaged edition: `resources/` by path, `files/` as plain files, and facts about the program in `app.json`.
class Package {
public:
    /// packageId, productName, companyName, version, or configDigest: MD5 of the text of "Core/config".
    /// Empty when absent. Any thread.
    static std::string Fact(std::string_view name);

    /// Lays `content/editions/<edition>` over `content/common`, file by file, and writes the result as the package
    /// `target`. Members of the edition's app.json go over the common ones, and so do those of "Core/config" at any
    /// depth. "base" in app.json names another edition that lies between. `content/outside`, the answers of outside
    /// services, goes along. An older package there is replaced. Throws `std::invalid_argument` for an unknown edition,
    /// FormatError for a damaged file, FileError.
    static void Build(const std::string& contentFolder, const std::string& edition, const std::string& target);
};

}  // namespace engine
