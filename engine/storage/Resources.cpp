/*
 * Finds data by path and turns it into shared objects through readers that classes register. A
 * request is tidied and put in small letters, then looked up among the files provided in memory,
 * the packed ones and the installed ones, until one of these tables yields an object. The outcome,
 * found or missing, is kept in `state` for each path and wanted class, until `Provide` names that
 * path or a restart clears it. `state` has no lock, so the calls that use it belong on one thread.
 */
#include "engine/storage/Resources.h"

#include <map>
#include <optional>
#include <set>

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SmallLetters.h"

namespace engine {

namespace {

struct File {
    std::string path;                    ///< "Cars/Truck.json", letters as they are
    std::string place;                   ///< on disk
    std::string source;                  ///< that it was packaged from, where known
    std::optional<std::string> content;  ///< of a file that exists only in memory

    const std::string& ShownPlace() const { return source.empty() ? place : source; }
};
/// By path in small letters.
using FileTable = std::map<std::string, File>;
using FileEntry = FileTable::value_type;

// With no object and both flags off, nobody has looked yet.
struct Answer {
    Ref<Object> object;
    bool isMissing = false, isBeingRead = false;
};

struct State {
    FileTable provided, packed;
    std::string package;  ///< whose files `packed` lists
    // The wanted class is part of the key, as one path may be asked for as text and as bytes and
    // give two objects.
    std::map<std::pair<std::string, const Type*>, Answer> answers;
} state;

struct ReaderEntry {
    const std::type_info* made;
    std::vector<std::string> extensions;
    Resources::Reader read;
};
// RESOURCE_READER registers while static objects are still being set up, in no fixed order between
// source files. Made on first use, the list is there for each of them, and as it is never deleted
// it outlasts them too.
std::vector<ReaderEntry>& Readers() {
    static auto* readers = new std::vector<ReaderEntry>;
    return *readers;
}

FileTable& InstalledFiles() {
    static auto* files = new FileTable;
    return *files;
}

/// Slashes put right; empty for a path that climbs.
std::string Tidy(std::string_view path) {
    std::string tidy;
    for (char c : path) {
        if (c == '\\') c = '/';
        // A slash is kept only after some other character, so "\Cars//Truck" gives "Cars/Truck".
        // One at the end stays.
        if (c != '/' || (!tidy.empty() && tidy.back() != '/')) tidy += c;
    }
    // The added slashes let one search find ".." at the start, in the middle and at the end,
    // without catching a name like "a..b".
    return ("/" + tidy + "/").find("/../") == std::string::npos ? tidy : "";
}

std::string WithoutExtension(const std::string& path) {
    // Whichever comes last decides: "Cars/Truck.json" loses its extension, while "Cars.v2/Truck"
    // has none and comes back whole.
    const size_t dot = path.find_last_of("./");
    return dot == std::string::npos || path[dot] == '/' ? path : path.substr(0, dot);
}

const FileTable& PackedFiles() {
    const std::string package = Paths::Package();
    // Listed again only when the package folder has changed. `TakePackage` fills both fields
    // itself and so spares the listing.
    if (state.package == package) return state.packed;
    state.package = package;
    state.packed.clear();
    const std::string root = package + "/resources";
    for (const std::string& path : Files::List(root, "*", true))
        state.packed[SmallLetters(path)] = {path, root + "/" + path, "", {}};
    return state.packed;
}

/// The file of exactly that name, then those that have one extension more.
std::vector<const FileEntry*> FilesUnder(const FileTable& files, const std::string& key) {
    std::vector<const FileEntry*> found;
    if (const auto whole = files.find(key); whole != files.end()) found.push_back(&*whole);
    const std::string stem = key + ".";
    // The table is sorted, so all keys that start with the stem stand in one run. For
    // "cars/truck", "cars/truck.json" fits, but "cars/truck.json.bak" and "cars/truck.d/a" have a
    // further dot or slash and don't.
    for (auto file = files.lower_bound(stem); file != files.end() && file->first.starts_with(stem); ++file)
        if (file->first.find_first_of("./", stem.size()) == std::string::npos) found.push_back(&*file);
    return found;
}

Object* ReadFile(const File& file, const Type& wanted, Resources::Reader read) {
    try {
        PackedFile packed{WithoutExtension(file.path), file.ShownPlace(), ""};
        packed.content = file.content ? *file.content : std::string(ByteView(Files::Read(file.place)).AsText());
        Object* object = read(packed, wanted);
        // A reader registered for a base class may make an object that is not of the derived class
        // asked for.
        if (!object || !object->GetType().Is(wanted)) {
            Log::Error(file.ShownPlace() + " holds no " + wanted.name);
            return nullptr;
        }
        // Without a slash `rfind` gives npos, and npos + 1 is 0, so the whole path becomes the
        // name.
        if (auto* asset = dynamic_cast<Asset*>(object); asset && asset->name.empty())
            asset->name = packed.path.substr(packed.path.rfind('/') + 1);
        return object;
    } catch (...) {
        // Whatever is thrown ends here, so one damaged file gives a null answer and doesn't stop
        // the caller.
        Log::Failure(file.ShownPlace());
        return nullptr;
    }
}

/// The reader of the nearest class decides which one of several files is meant.
Object* ReadWanted(const std::vector<const FileEntry*>& files, const Type& wanted) {
    // Goes from the wanted class up through its bases. The order of a reader's extensions comes
    // before that of the files: with "truck.csv" and "truck.json" a TextFile is read from the
    // latter. The first match is final for this table, even when reading it fails.
    for (const Type* type = &wanted; type; type = type->base)
        for (const ReaderEntry& reader : Readers()) {
            if (*reader.made != *type->cpp) continue;
            for (const std::string& extension : reader.extensions)
                for (const FileEntry* file : files)
                    if (file->first.ends_with(extension)) return ReadFile(file->second, wanted, reader.read);
        }
    return nullptr;
}

}  // namespace

Object* Resources::FindObject(std::string_view path, const Type& wanted) {
    const std::string key = SmallLetters(Tidy(path));
    if (key.empty()) return nullptr;
    // A reader may ask for further resources and thereby add answers; references into a map stay
    // valid when others are inserted.
    Answer& answer = state.answers[{key, &wanted}];
    if (answer.isBeingRead) {
        Log::Error("resource " + key + " needs itself");
        return nullptr;
    }
    if (answer.isMissing || answer.object) return answer.object;

    // Set for the length of the read, so that a resource which leads back to itself gets null
    // above rather than recursing without end.
    answer.isBeingRead = true;
    Object* found = ReadWanted(FilesUnder(state.provided, key), wanted);
    if (!found) found = ReadWanted(FilesUnder(PackedFiles(), key), wanted);
    if (!found) found = ReadWanted(FilesUnder(InstalledFiles(), key), wanted);
    answer = {found, !found, false};
    return found;
}

void Resources::AddReader(const std::type_info& made, std::vector<std::string> extensions, Reader reader) {
    Readers().push_back({&made, std::move(extensions), reader});
}

void Resources::AddInstalled(std::string path, std::string place) {
    // The path is not tidied here: it needs forward slashes and none in front, or no request will
    // match it.
    const std::string key = SmallLetters(path);
    InstalledFiles()[key] = {std::move(path), std::move(place), "", {}};
}

void Resources::Provide(std::string_view path, std::string content) {
    const std::string tidy = Tidy(path), key = SmallLetters(tidy);
    state.provided[key] = {tidy, tidy, "", std::move(content)};
    // "cars/truck.json" may have been asked for in full or as "cars/truck". Both answers go, for
    // each class, including those that said missing.
    std::erase_if(state.answers, [&](const auto& answer) {
        return answer.first.first == key || answer.first.first == WithoutExtension(key);
    });
}

std::vector<std::string> Resources::List(std::string_view folder) {
    std::string start = SmallLetters(Tidy(folder));
    // The slash keeps "Cars" from also listing "CarsOld/Truck.json". An empty folder name lists
    // everything.
    if (!start.empty() && start.back() != '/') start += '/';
    std::set<std::string> found;
    for (const FileTable* files : std::initializer_list<const FileTable*>{&PackedFiles(), &state.provided})
        for (const auto& [key, file] : *files)
            if (key.starts_with(start)) found.insert(file.path);
    return {found.begin(), found.end()};
}

std::string Resources::PlaceOf(const std::string& path) {
    const std::string key = SmallLetters(path);
    for (const FileTable* files : std::initializer_list<const FileTable*>{&state.provided, &PackedFiles()})
        if (const auto file = files->find(key); file != files->end()) return file->second.ShownPlace();
    // An unknown path comes back as it is, which is enough for a log line.
    return path;
}

void Resources::TakePackage(const std::string& package, const std::map<std::string, std::string>& sources) {
    // Must be the same text that `Paths::Package` gives, or `PackedFiles` drops this table and
    // lists the folder after all.
    state.package = package;
    state.packed.clear();
    for (const auto& [path, source] : sources)
        state.packed[SmallLetters(path)] = {path, package + "/resources/" + path, source, {}};
}

Task<bool> Resources::NextTurn(CancelToken token) {
    co_await Yield();
    // Asked after the wait, so a cancellation during it counts too.
    co_return !token.IsCancelled();
}

static Object* ReadText(const PackedFile& file, const Type&) {
    auto* made = Make<TextFile>();
    made->text = file.content;
    return made;
}
// Every name ends with the empty extension, so it takes any file that the ones before it did not
// match.
RESOURCE_READER(TextFile, ReadText, ".json", ".txt", ".csv", ".xml", "");

static Object* ReadBytes(const PackedFile& file, const Type&) {
    auto* made = Make<BytesFile>();
    made->bytes.assign(file.content.begin(), file.content.end());
    return made;
}
RESOURCE_READER(BytesFile, ReadBytes, ".bytes", "");

// Provided files are not touched here; they last until the `NewPhone` stage.
static void ForgetAnswers() {
    state.answers.clear();
}
RESTART_HOOK(RestartStage::Services, ForgetAnswers);
static void ForgetProvidedFiles() {
    state.provided.clear();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetProvidedFiles);

DESCRIBE(TextFile, Asset) {
    FIELD(text);
}
DESCRIBE(BytesFile, Asset) {
    FIELD(bytes);
}

}  // namespace engine
