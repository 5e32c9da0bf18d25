#include "sdk/foundation/config/StoredPatch.h"

#include <filesystem>

#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Text.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::Config {

static std::string PatchFile() {
    return Paths::Persistent() + "/" + ConfigTools::LastPatchFilename;
}
static std::string CounterPatchFile() {
    return Paths::Persistent() + "/" + ConfigTools::LastCounterPatchFilename;
}

bool StoredPatch::Exists() {
    return Files::Exists(PatchFile());
}

/// An unknown digest fits no configuration.
bool StoredPatch::IsInForce() {
    const std::string hash = ConfigTools::GetConfigHash();
    return !hash.empty() && SettingsStore::GetText(ConfigTools::PatchedConfigHashKey) == hash && Exists();
}

bool StoredPatch::IsSameAs(std::string_view patchText) {
    return SettingsStore::GetText(ConfigTools::LastPatchIdKey) == ConfigTools::GetChecksum(patchText) && Exists();
}

static std::shared_ptr<PropertyTree> ReadTree(const std::string& path) {
    return Json::GetPropertyTreeFromJson(Text::Decode(ByteView(Files::Read(path)).AsText()));
}
std::shared_ptr<PropertyTree> StoredPatch::ReadPatch() {
    return ReadTree(PatchFile());
}

std::shared_ptr<PropertyTree> StoredPatch::ReadCounterPatch() {
    if (Files::Length(CounterPatchFile()) == 0) throw InvalidJsonFormatException("the counter-patch is empty");
    return ReadTree(CounterPatchFile());
}

void StoredPatch::Save(std::string_view patchText, const PropertyTree& counterPatch) {
    const std::string newPatch = PatchFile() + ".new", newCounterPatch = CounterPatchFile() + ".new";
    try {
        Files::WriteSynced(newPatch, patchText);
        Files::WriteSynced(newCounterPatch, Json::GetJsonFromPropertyTree(counterPatch));
        std::filesystem::rename(newCounterPatch, CounterPatchFile());
        std::filesystem::rename(newPatch, PatchFile());
    } catch (const std::runtime_error&) {
        SettingsStore::SetText(ConfigTools::LastPatchIdKey, "");  // the stored one must be able to come again
        return Log::Error("Could not save patch on the disk because of I/O Exception");
    }
    SettingsStore::SetText(ConfigTools::LastPatchIdKey, ConfigTools::GetChecksum(patchText));
    SettingsStore::SetText(ConfigTools::PatchedConfigHashKey, ConfigTools::GetConfigHash());
    SettingsStore::Save();
}

static void DeleteFile(const std::string& path) {
    try {
        Files::Delete(path);
    } catch (const FileError& error) {
        Log::Error(error.what());
    }
}

void StoredPatch::Disown() {
    SettingsStore::SetText(ConfigTools::PatchedConfigHashKey, "");
    SettingsStore::SetText(ConfigTools::LastPatchIdKey, "");
    DeleteFile(CounterPatchFile());
}

void StoredPatch::Delete() {
    Disown();
    DeleteFile(PatchFile());
}

}  // namespace Quorvane::Config
