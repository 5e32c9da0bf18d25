/*
 * Works out where the program's data and its packaged edition lie, and checks paths by their text.
 * Root and package folder are found on first request and then remembered in `places`, under one
 * lock, until `UsePackage` or `StartAfresh` empties them. The true device's root carries the
 * package's identifier; after the first `StartAfresh` the root is a numbered folder within one
 * temporary folder instead. A file lock held on that folder shows other programs that it is still
 * in use.
 */
#include "engine/storage/Paths.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <stdexcept>

#include "engine/core/World.h"
#include "engine/storage/Package.h"

namespace engine {

namespace {

/// In memory where the system offers it, else with the other temporary files.
std::filesystem::path PlaceForTemporary() {
    const std::filesystem::path memory = "/dev/shm";
    return access(memory.c_str(), W_OK) == 0 ? memory : std::filesystem::temp_directory_path();
}

/// Made when it is first needed, gone with the program. The next program clears away what a killed one has left.
class TemporaryFolder {
public:
    // `mkdtemp` replaces the six X in place, so `path` holds the real name only once the body has
    // run.
    TemporaryFolder() : path((PlaceForTemporary() / (std::string(Name) + "XXXXXX")).string()) {
        RemoveAbandoned();
        if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder can be made: " + path);
        // Nothing here closes the descriptor, so the lock ends with the process, even a killed
        // one.
        Lock(path);  // as long as the program runs
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    std::string path;

private:
    static constexpr std::string_view Name = "ramp-game-device-";

    /// The open folder, or -1 when another program holds it.
    static int Lock(const std::filesystem::path& folder) {
        const int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC | O_NOFOLLOW);
        // A failed `open` also gives -1, so a folder that has vanished or is a symbolic link is
        // passed over like one in use.
        if (opened < 0 || flock(opened, LOCK_EX | LOCK_NB) == 0) return opened;
        close(opened);
        return -1;
    }

    static void RemoveAbandoned() {
        std::error_code ignored;
        const auto justMade = std::filesystem::file_time_type::clock::now() - std::chrono::minutes(1);
        for (const auto& entry : std::filesystem::directory_iterator(PlaceForTemporary(), ignored)) {
            if (!entry.path().filename().string().starts_with(Name)) continue;
            if (entry.last_write_time(ignored) > justMade) continue;  // perhaps not locked yet
            const int held = Lock(entry.path());
            if (held < 0) continue;
            std::filesystem::remove_all(entry.path(), ignored);
            // Closed only after the removal, so that no second program clears the same folder
            // meanwhile.
            close(held);
        }
    }
};

// Recursive, since `Root`, `UsePackage` and `StartAfresh` call `IsTemporary`, which locks again.
std::recursive_mutex placesLock;
struct Places {
    std::string root, package;  ///< empty: not asked for yet
    int freshDevices = 0;       ///< 0: this is the true device
} places;

/// Without ".", "..", double slashes and a slash at the end.
std::string Normal(const std::filesystem::path& path) {
    // Looks at the text only and follows no links. "a/../b/" gives "b", "/" keeps its slash, and a
    // ".." with nothing before it stays in front, which `Inside` relies on.
    std::string text = path.lexically_normal().string();
    if (text.size() > 1 && text.back() == '/') text.pop_back();
    return text;
}

std::string DataFolder() {
    // A relative value counts as unset, here and for HOME, because the result has to be absolute.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data;
    const char* home = std::getenv("HOME");
    if (!home || *home != '/') {
        const passwd* user = getpwuid(getuid());
        home = user ? user->pw_dir : "";
    }
    return std::string(home) + "/.local/share";
}

std::string TrueRoot() {
    const std::string id = Package::Fact("packageId");
    return DataFolder() + "/" + (id.empty() ? "com.demo.game" : id);
}

std::string TemporaryRoot() {
    // Made once, on the first call; each fresh device then gets its own subfolder by number, the
    // first one "1".
    static const TemporaryFolder folder;
    return folder.path + "/" + std::to_string(places.freshDevices);
}

}  // namespace

std::string Paths::Root() {
    std::lock_guard guard(placesLock);
    if (places.root.empty()) places.root = IsTemporary() ? TemporaryRoot() : TrueRoot();
    return places.root;
}
std::string Paths::Persistent() {
    return Root() + "/files";
}
std::string Paths::Cache() {
    return Root() + "/cache";
}
std::string Paths::LogFile() {
    return Root() + "/log/engine.log";
}

std::string Paths::Package() {
    std::lock_guard guard(placesLock);
    if (places.package.empty())
        places.package = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package").string();
    return places.package;
}
std::string Paths::Packed() {
    return Package() + "/files";
}

void Paths::UsePackage(const std::string& folder) {
    std::lock_guard guard(placesLock);
    places.package = folder.empty() ? "" : Normal(std::filesystem::absolute(folder));
    // A temporary root is named by number, so it stays valid with another package.
    if (!IsTemporary()) places.root.clear();  // it bears the package's identifier
}

std::optional<std::string> Paths::Inside(std::string_view root, std::string_view relative) {
    if (relative.starts_with('/') || relative.find('\0') != std::string_view::npos) return {};
    const std::string inner = Normal(relative);
    // "a/../../b" has become "../b" and is refused, while "a/../b" is just "b" and a name like
    // "..b" passes.
    if (inner == ".." || inner.starts_with("../")) return {};
    const std::string outer = Normal(root);
    if (inner == "." || inner.empty()) return outer;
    return outer + (outer.ends_with('/') ? "" : "/") + inner;
}

bool Paths::IsBelow(std::string_view path, std::string_view folder) {
    const std::string inner = Normal(path), outer = Normal(folder);
    // The slash after the common part matters: "/data/game2" is not below "/data/game". A folder
    // is not below itself either.
    return inner.size() > outer.size() + 1 && inner.starts_with(outer) && inner[outer.size()] == '/';
}

void Paths::StartAfresh() {
    std::lock_guard guard(placesLock);
    // Has to come before the count goes up: on the first call the root is still that of the true
    // device, and its data must survive.
    if (IsTemporary() && !places.root.empty()) std::filesystem::remove_all(places.root);
    places.root.clear();
    places.package.clear();
    ++places.freshDevices;
}
RESTART_HOOK(RestartStage::NewPhone, Paths::StartAfresh);

bool Paths::IsTemporary() {
    std::lock_guard guard(placesLock);
    return places.freshDevices > 0;
}

}  // namespace engine
