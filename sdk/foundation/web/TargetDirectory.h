#pragma once

namespace Quorvane::Utility {

/// What a relative path starts from.
enum class TargetDirectory {
    Global,              ///< nothing: the path is absolute
    DataPath,            ///< the package
    PersistentDataPath,  ///< kept between runs
    Cache,               ///< the system may clear it
    StreamingAssets      ///< the package's own files, read only
};

}  // namespace Quorvane::Utility
