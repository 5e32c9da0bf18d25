#pragma once
#include <cstdint>
#include <string>

namespace Quorvane::Assets {

/// The side file of a cached file.
struct AssetMetadata {
    uint32_t fileVersion = 0;   ///< the one it was downloaded for
    std::string mimeType;       ///< as the server named it
    std::string fileExtension;  ///< of the file's name beyond that of the side file: ".png"; may be empty
};

}  // namespace Quorvane::Assets
