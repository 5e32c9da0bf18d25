/*
 * Keeps typed settings in memory and writes them as a whole to one text file. The first access
 * loads the file; setters and deletions then change the map under `storeLock` and count up
 * `changes`. `Save` turns the map into text under that lock, writes it with the lock released, and
 * sets `saved` to the count it had copied, so later changes stay pending. Hooks save half a second
 * after the first pending change, on leaving, on quitting and before a device restart.
 */
#include "engine/storage/SettingsStore.h"

#include <bit>
#include <charconv>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <variant>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/core/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"

namespace engine {

namespace {

using Value = std::variant<int32_t, float, std::string>;
// Indexed by the variant's `index()`, so the letters must stand in the order of its types: i for
// int32_t, f for float, t for text.
constexpr std::string_view TypeLetters = "ift";
constexpr double LongestWait = 0.5;  ///< seconds from a change to the disk

struct Store {
    std::map<std::string, Value, std::less<>> values;
    bool isLoaded = false, isKilled = false;
    uint64_t changes = 0, saved = 0;  ///< pending while they differ
    double saveDue = 0;               ///< real time
};
// Recursive: a listener of the log may read settings while they are loaded.
std::recursive_mutex storeLock;
// Held for a whole `Save`, so an older text can't land on top of a newer one. It is taken before
// `storeLock`; for that reason nothing here calls `Save` while holding `storeLock`.
std::mutex saving;
Store store;

/// Beside the persistent folder, so that both can be deleted separately.
std::string StorePath() {
    return Paths::Root() + "/settings";
}

// The file: one line for each key, with type, key and value between tabs.

std::string Escaped(std::string_view text) {
    std::string escaped;
    // Line feed and tab separate the file's entries and fields, so they must not appear raw in a
    // key or a text. The backslash is doubled so that `Unescaped` can tell a written "\n" from a
    // real line feed.
    for (char c : text) {
        if (c == '\n')
            escaped += "\\n";
        else if (c == '\t')
            escaped += "\\t";
        else if (c == '\\')
            escaped += "\\\\";
        else
            escaped += c;
    }
    return escaped;
}

std::optional<std::string> Unescaped(std::string_view escaped) {
    std::string text;
    for (size_t i = 0; i < escaped.size(); ++i) {
        if (escaped[i] != '\\') {
            text += escaped[i];
            continue;
        }
        // A backslash at the very end gets a blank as its code and is refused like an unknown one.
        const char code = ++i < escaped.size() ? escaped[i] : ' ';
        if (code != 'n' && code != 't' && code != '\\') return {};
        text += code == 'n' ? '\n' : code == 't' ? '\t' : '\\';
    }
    return text;
}

template <class Whole>
std::optional<Whole> WholeNumber(std::string_view text, int base) {
    Whole number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    // The number has to fill the whole text: "12x", an empty text and a value too large for the
    // type are all refused.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::string ValueText(const Value& value) {
    if (const auto* number = std::get_if<int32_t>(&value)) return std::to_string(*number);
    if (const auto* text = std::get_if<std::string>(&value)) return Escaped(*text);
    // A float is stored as its bits in hexadecimal, so it comes back exactly: 1.0 is written as
    // 3f800000. Eight digits are enough for 32 bits, and `to_chars` adds no zero at the end.
    char digits[8];
    const auto end = std::to_chars(digits, std::end(digits), std::bit_cast<uint32_t>(std::get<float>(value)), 16).ptr;
    return {digits, end};
}

std::optional<Value> ReadValue(char type, std::string_view text) {
    if (type == 'i') return WholeNumber<int32_t>(text, 10);
    if (type == 't') return Unescaped(text);
    // An unknown type letter ends up here too and gives nothing.
    const auto bits = type == 'f' ? WholeNumber<uint32_t>(text, 16) : std::nullopt;
    return bits ? std::optional<Value>(std::bit_cast<float>(*bits)) : std::nullopt;
}

bool ReadLine(std::string_view line) {
    // In "i", tab, "level", tab, "7" the search from 2 finds the second tab at 7: the key is
    // characters 2 to 6 and the value starts at 8. A tab within a key can't mislead it, as it was
    // written escaped.
    const size_t keyEnd = line.find('\t', 2);
    if (line.size() < 3 || line[1] != '\t' || keyEnd == std::string_view::npos) return false;
    const auto key = Unescaped(line.substr(2, keyEnd - 2));
    auto value = ReadValue(line[0], line.substr(keyEnd + 1));
    if (!key || !value) return false;
    // If a key occurs twice, the later line wins.
    store.values[*key] = std::move(*value);
    return true;
}

/// Whether all of them are sound.
bool ReadLines(std::string_view text) {
    bool areSound = true;
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = text.find('\n');
        if (!ReadLine(text.substr(0, end))) {
            Log::Warning("line " + std::to_string(number) + " of the settings is damaged and left out");
            areSound = false;
        }
        // A last line without a line feed is read as well, and the loop then ends.
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    }
    return areSound;
}

// A readable file is copied and stays in place; an unreadable one is moved away, so the next save
// doesn't write over it. Either way an older ".broken" file is replaced.
void KeepBrokenFile(bool isReadable) {
    const std::string path = StorePath(), kept = path + ".broken";
    std::error_code error;
    if (isReadable)  // its sound lines are needed until the next save
        std::filesystem::copy_file(path, kept, std::filesystem::copy_options::overwrite_existing, error);
    else
        std::filesystem::rename(path, kept, error);
    Log::Error(error ? "the broken settings can't be kept: " + error.message() : "they are kept as " + kept);
}

/// With the lock held.
Store& LoadedStore() {
    if (store.isLoaded) return store;
    // Set before the reading starts: a log listener that asks for a setting meanwhile comes back
    // in here and must not begin a second load. It sees what has been read so far.
    store.isLoaded = true;
    try {
        const auto bytes = Files::TryRead(StorePath());
        if (bytes && !ReadLines(ByteView(*bytes).AsText())) {
            Log::Error("the settings are damaged in part and go on without these lines");
            KeepBrokenFile(true);
        }
    } catch (const FileError& error) {
        Log::Error(std::string("the settings can't be read and start empty: ") + error.what());
        KeepBrokenFile(false);
    }
    return store;
}

void NoteChange() {
    // Only the first pending change sets the time, so a steady stream of changes can't put the
    // save off. Changes at 10.0 and 10.4 are both due at 10.5.
    if (store.changes == store.saved) store.saveDue = Clock::RealTime() + LongestWait;
    ++store.changes;
}

void Record(std::string_view operation, std::string_view key, const std::string& value = "") {
    std::string text = "SettingsStore." + std::string(operation) + "(\"" + std::string(key) + "\"";
    if (!value.empty()) text += ", " + value;
    Journal::Add(Journal::Kind::Store, text + ")");
}

template <class T>
T Get(std::string_view key, T otherwise) {
    std::lock_guard guard(storeLock);
    const auto& values = LoadedStore().values;
    const auto found = values.find(key);
    // A value of another type counts as absent: after `SetInt`, `GetFloat` gives the caller's
    // default, although `Has` says yes.
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

void Set(std::string_view key, Value value) {
    std::lock_guard guard(storeLock);
    // Loaded first, or the file read later would overwrite the new value. An existing entry may
    // change its type, and setting an equal value counts as a change as well.
    LoadedStore().values.insert_or_assign(std::string(key), std::move(value));
    NoteChange();
}

}  // namespace

int32_t SettingsStore::GetInt(std::string_view key, int32_t otherwise) {
    return Get(key, otherwise);
}
float SettingsStore::GetFloat(std::string_view key, float otherwise) {
    return Get(key, otherwise);
}
std::string SettingsStore::GetText(std::string_view key, std::string_view otherwise) {
    return Get(key, std::string(otherwise));
}

void SettingsStore::SetInt(std::string_view key, int32_t value) {
    Record("SetInt", key, std::to_string(value));
    Set(key, value);
}
void SettingsStore::SetFloat(std::string_view key, float value) {
    char digits[32];
    Record("SetFloat", key, std::string(digits, std::to_chars(digits, std::end(digits), value).ptr));
    Set(key, value);
}
void SettingsStore::SetText(std::string_view key, std::string_view value) {
    Record("SetText", key, "\"" + std::string(value) + "\"");
    Set(key, std::string(value));
}

bool SettingsStore::Has(std::string_view key) {
    std::lock_guard guard(storeLock);
    return LoadedStore().values.contains(key);
}

void SettingsStore::Delete(std::string_view key) {
    Record("Delete", key);
    std::lock_guard guard(storeLock);
    auto& values = LoadedStore().values;
    const auto found = values.find(key);
    // Nothing was changed, so no save becomes due, though the journal has the call.
    if (found == values.end()) return;
    values.erase(found);
    NoteChange();
}

void SettingsStore::DeleteAll() {
    Journal::Add(Journal::Kind::Store, "SettingsStore.DeleteAll()");
    {
        std::lock_guard guard(storeLock);
        // Loading before clearing matters here as well: otherwise the next read would bring the
        // old file's entries back.
        LoadedStore().values.clear();
        NoteChange();
    }
    // Outside the block, because `Save` takes `saving` first. The emptied store goes to disk
    // without the usual wait.
    Save();
}

bool SettingsStore::Save() {
    std::lock_guard oneAtATime(saving);
    std::string text;
    uint64_t saved;
    {
        std::lock_guard guard(storeLock);
        if (store.isKilled) return false;
        if (store.changes == store.saved) return true;
        // The count that belongs to the text made here. Pending changes also mean that the store
        // has been loaded, so the map is complete.
        saved = store.changes;
        for (const auto& [key, value] : store.values)
            text += std::string(1, TypeLetters[value.index()]) + "\t" + Escaped(key) + "\t" + ValueText(value) + "\n";
    }
    try {
        Files::WriteSynced(StorePath(), text);
    } catch (const FileError& error) {
        Log::Error(std::string("the settings are not saved: ") + error.what());
        // `saved` stays as it was, so the changes remain pending and are tried again half a second
        // later.
        std::lock_guard guard(storeLock);
        store.saveDue = Clock::RealTime() + LongestWait;
        return false;
    }
    std::lock_guard guard(storeLock);
    // Not `store.changes`: if the text was made at 7 and a setter ran during the write, the count
    // is now 8, and 8 against 7 keeps that change pending.
    store.saved = saved;
    return true;
}

// Later changes live in memory only, and `Save` answers false until `StartStoreAgain` resets the
// store. A write that is already under way is not stopped.
void SettingsStore::Kill() {
    std::lock_guard guard(storeLock);
    store.isKilled = true;
}

// Hooks of one phase run by name: these come after the components' own calls, which may still set something.

static void StoreSettingsOnLeaving() {
    if (Loop::IsAway()) SettingsStore::Save();
}
PHASE_HOOK(Phase::Application, StoreSettingsOnLeaving);

static void StoreSettingsAtEnd() {
    SettingsStore::Save();
}
PHASE_HOOK(Phase::Quit, StoreSettingsAtEnd);

static void StoreSettingsInTime() {
    {
        std::lock_guard guard(storeLock);
        if (store.changes == store.saved || Clock::RealTime() < store.saveDue) return;
        // Moved on before the save has finished; otherwise each frame until then would post
        // another one.
        store.saveDue = Clock::RealTime() + LongestWait;
    }
    // The disk may take its time. With a clock kept by hand the same frame saves in every run.
    if (Clock::IsByHand())
        SettingsStore::Save();
    else
        Workers::Post([] { SettingsStore::Save(); });
}
PHASE_HOOK(Phase::Pace, StoreSettingsInTime);  // also runs while the player is away

static void StartStoreAgain() {
    // Before the lock, in keeping with the order of the two locks. After `Kill` it writes nothing,
    // and the unsaved changes are dropped below.
    SettingsStore::Save();
    std::lock_guard guard(storeLock);
    // `isLoaded` is false again, so the next access reads the file at whatever root `Paths` gives
    // by then.
    store = {};
}
RESTART_HOOK(RestartStage::Device, StartStoreAgain);

}  // namespace engine
