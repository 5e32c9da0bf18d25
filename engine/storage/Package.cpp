#include "engine/storage/Package.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <thread>

#include "engine/core/FormatError.h"
#include "engine/core/Log.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "engine/storage/OpenFile.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SmallLetters.h"

namespace engine {

namespace fs = std::filesystem;
using nlohmann::json;

namespace {

struct Facts {
    std::string package;  ///< whose they are
    std::map<std::string, std::string, std::less<>> values;
};
std::mutex packageLock;
Facts facts;

json ReadJson(const std::string& path) {
    const Bytes bytes = Files::Read(path);
    try {
        return json::parse(bytes.begin(), bytes.end(), nullptr, true, true);
    } catch (const json::exception& error) {
        throw FormatError(path + ": " + error.what());
    }
}

Facts ReadFacts(const std::string& package) {
    Facts read{package, {}};
    const std::string path = package + "/app.json";
    if (!Files::Exists(path)) return read;
    try {
        const json app = ReadJson(path);
        for (const auto& [name, value] : app.items())
            if (value.is_string()) read.values[name] = value;
    } catch (...) {
        Log::Failure("facts of the package");
    }
    return read;
}

/// Empty when the content is no object or has no such member.
std::string TextIn(const json& content, const char* member, const std::string& source) {
    if (!content.is_object() || !content.contains(member)) return "";
    if (!content[member].is_string()) throw FormatError(source + ": \"" + member + "\" is no text");
    return content[member];
}

/// The settings of all services, in small letters. An edition tells only what differs from the common ones. Large
/// parts, such as the texts of a language, stand in files of their own in a folder beside it.
constexpr std::string_view settingsPlace = "resources/core/config.json", settingsFolder = "resources/core/config/";

/// What a package will hold: the source of each file by its place, in small letters as `Resources` compares them.
struct Plan {
    struct File {
        std::string place, source;
        std::string text;  ///< instead of the source's, where several were laid over each other
    };
    std::map<std::string, File> files;
    json facts = json::object(), settings;
    bool hasSeveralSettings = false;

    /// Lays the files of a folder, as they stand below `place`, over what is there.
    void Add(const std::string& folder, const std::string& below = "") {
        for (const std::string& path : Files::List(folder, "*", true)) {
            const std::string source = folder + "/" + path, place = below + path;
            const json content = place.ends_with(".json") ? ReadJson(source) : json();  // finds damaged files now
            if (const std::string over = TextIn(content, "over", source); !over.empty()) KeepCovered(place, over);
            if (SmallLetters(place) == settingsPlace || SmallLetters(place).starts_with(settingsFolder))
                AddSettings({"resources/Core/config.json", source}, content);
            else if (place != "app.json")
                files[SmallLetters(place)] = {place, source};
            else if (content.is_object())
                facts.update(content);
            else
                throw FormatError(source + " holds no facts");
        }
    }

    void AddSettings(File file, const json& changes) {
        settings.merge_patch(changes);
        hasSeveralSettings |= !files.try_emplace(std::string(settingsPlace), file).second;
    }

    /// Once all folders are added.
    void WriteSettings() {
        if (hasSeveralSettings) files[std::string(settingsPlace)].text = settings.dump(4);
    }

    /// A scene or template that builds on the one whose place it takes calls that one by another path, such as
    /// "Common/Scenes/Main" from "Scenes/Main": there it stays readable.
    void KeepCovered(const std::string& place, const std::string& name) {
        const auto covered = files.find(SmallLetters(place));
        const std::string kept = "resources/" + name + ".json";
        if (covered != files.end()) files.try_emplace(SmallLetters(kept), kept, covered->second.source);
    }
};

/// The folders of an edition and of those that it builds on, the lowest first.
std::vector<std::string> FoldersOf(std::string edition, const std::string& contentFolder) {
    std::vector<std::string> folders;
    while (true) {
        const std::string folder = contentFolder + "/editions/" + edition, facts = folder + "/app.json";
        if (edition.empty() || edition.find('/') != std::string::npos || edition.starts_with('.') ||
            !Files::FolderExists(folder))
            throw std::invalid_argument("there is no edition \"" + edition + "\" in " + contentFolder + "/editions");
        if (std::ranges::count(folders, folder) > 0) throw FormatError(facts + ": the edition builds on itself");
        folders.insert(folders.begin(), folder);
        edition = Files::Exists(facts) ? TextIn(ReadJson(facts), "base", facts) : "";
        if (edition.empty()) return folders;
    }
}

/// Two starts at the same moment make their packages one after the other. The turn ends with the program, however that
/// ends; nobody waits for ever for one that was halted.
class Turn {
public:
    explicit Turn(const fs::path& place) : folder(open(place.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        constexpr int mostTries = 100;
        for (int i = 0; i < mostTries && flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    Turn(const Turn&) = delete;
    ~Turn() { close(folder); }

private:
    int folder;
};

/// What has lost its facts is still a package when all that it holds is part of one.
bool IsPackage(const std::string& folder, const Plan& plan) {
    if (Files::Exists(folder + "/app.json")) return true;
    return std::ranges::all_of(fs::directory_iterator(folder), [&](const fs::directory_entry& entry) {
        const std::string part = SmallLetters(entry.path().filename().string()) + "/";
        const auto file = plan.files.lower_bound(part);
        return file != plan.files.end() && file->first.starts_with(part);
    });
}

void WritePackage(const Plan& plan, const std::string& target) {
    fs::create_directories(target);
    if (!IsPackage(target, plan))
        throw FileError(FileError::Kind::Exists, target + " is no package and stays as it is");
    const Turn turn(fs::path(target).parent_path());
    const std::string made = target + ".new";
    fs::remove_all(made);
    for (const auto& [key, file] : plan.files) {
        const fs::path place = made + "/" + file.place;
        fs::create_directories(place.parent_path());
        if (file.text.empty())
            fs::copy_file(file.source, place);
        else
            Files::Write(place, file.text);
    }
    Files::Write(made + "/app.json", plan.facts.dump(4));
    // At one stroke: a start that is interrupted leaves a whole package, and a game that plays from it misses nothing.
    if (renameat2(AT_FDCWD, made.c_str(), AT_FDCWD, target.c_str(), RENAME_EXCHANGE) != 0) {
        fs::remove_all(target);  // not every file system can do that
        fs::rename(made, target);
    }
    fs::remove_all(made);
}

/// The source of each packed resource by its path.
std::map<std::string, std::string> SourcesOf(const Plan& plan) {
    constexpr std::string_view resources = "resources/";
    std::map<std::string, std::string> sources;
    for (const auto& [key, file] : plan.files)
        if (key.starts_with(resources)) sources[file.place.substr(resources.size())] = file.source;
    return sources;
}

}  // namespace

std::string Package::Fact(std::string_view name) {
    const std::string package = Paths::Package();
    std::lock_guard guard(packageLock);
    if (facts.package != package) facts = ReadFacts(package);
    const auto found = facts.values.find(name);
    return found == facts.values.end() ? "" : found->second;
}

void Package::Build(const std::string& contentFolder, const std::string& edition, const std::string& target) {
    const std::vector<std::string> folders = FoldersOf(edition, contentFolder);
    Plan plan;
    plan.Add(contentFolder + "/outside", "outside/");
    plan.Add(contentFolder + "/common");
    for (const std::string& folder : folders) plan.Add(folder);
    plan.WriteSettings();
    if (const auto found = plan.files.find(std::string(settingsPlace)); found != plan.files.end()) {
        const auto& [place, source, text] = found->second;
        plan.facts["configDigest"] = text.empty() ? Digest::Md5(Files::Read(source)) : Digest::Md5(text);
    }
    try {
        WritePackage(plan, target);
    } catch (const fs::filesystem_error& error) {
        OpenFile::Fail(error.code().value(), error.path1().string());
    }
    Resources::TakePackage(target, SourcesOf(plan));
    std::lock_guard guard(packageLock);
    facts = {};
}

}  // namespace engine
