#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Where things lie on the device. Absolute, no slash at the end. Any thread.
class Paths {
public:
    /// All that the program stores on this device: the settings store and the folders below.
    static std::string Root();
    static std::string Persistent();
    static std::string Cache();
    static std::string LogFile();

    /// The read-only folder of the packaged edition. First: "package" beside the program.
    static std::string Package();
    /// The package's own files, read with `Files`.
    static std::string Packed();
    /// The package to run with; empty: the first one again. `Device::UsePackage` also takes its facts.
    static void UsePackage(const std::string& folder);

    /// Joins and normalises. Nothing for an absolute path, a ".." that leaves the root, or a zero character:
    /// every name that comes from a server or a configuration goes through it.
    static std::optional<std::string> Inside(std::string_view root, std::string_view relative);
    /// Whether a path names something below a folder, by its text alone.
    static bool IsBelow(std::string_view path, std::string_view folder);

    /// A fresh device in a temporary folder, which is made when it is first asked for and goes with the program.
    static void StartAfresh();
    static bool IsTemporary();
};

}  // namespace engine
