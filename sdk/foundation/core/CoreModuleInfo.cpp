/*
 * Reads the list of SDK modules from a text resource on first use and keeps it for later calls.
 * Modules does the reading, while Versions and ModulesSorted derive their results from its map.
 */
#include "sdk/foundation/core/CoreModuleInfo.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::ModuleInfo {

std::string Data::CoreModuleData::Version() const {
    std::string_view rest = std::string_view(version).substr(0, version.find('/'));
    std::string text;
    constexpr int mostParts = 4;
    int count = 0;
    for (size_t dot = 0; dot != std::string_view::npos && count < mostParts; ++count) {
        dot = rest.find('.');
        const auto part = ParseWhole<int>(rest.substr(0, dot));
        if (!part || *part < 0) return "0.0.0";
        text += (count > 0 ? "." : "") + std::to_string(*part);
        rest.remove_prefix(dot == std::string_view::npos ? rest.size() : dot + 1);
    }
    return count >= 2 ? text : "0.0.0";
}

const Map<std::string, Data::CoreModuleData>& CoreModuleInfo::Modules() {
    if (modules) return *modules;
    modules.emplace();  // a failed reading is not repeated
    const auto* file = Resources::Find<TextFile>(ResourceLoadPath);
    if (!file) Log::ErrorFormat("[{0}] Could not load resource {1}", "CoreModuleInfo", ResourceLoadPath);
    if (!file || file->text.empty()) return *modules;
    for (const auto& module : Json::DeserializeFromString<std::vector<Data::CoreModuleData>>(file->text)) {
        if (modules->Contains(module.id)) throw std::invalid_argument("Module '" + module.id + "' is listed twice");
        (*modules)[module.id] = module;
    }
    return *modules;
}

const Map<std::string, std::string>& CoreModuleInfo::Versions() {
    if (versions) return *versions;
    // Filled apart and stored at the end, so an exception from Modules leaves versions unset. The
    // values are the raw strings, including what follows a slash.
    Map<std::string, std::string> found;
    for (const auto& [id, module] : Modules()) found[id] = module.version;
    return versions.emplace(std::move(found));
}

std::vector<Data::CoreModuleData> CoreModuleInfo::ModulesSorted() {
    std::vector<Data::CoreModuleData> sorted;
    for (const auto& [id, module] : Modules()) sorted.push_back(module);
    // Compares in lower case, so "ads" and "Ads" count as equal and keep the order in which the
    // map gave them.
    std::ranges::stable_sort(sorted, {}, [](const auto& module) { return Lower(module.displayName); });
    return sorted;
}

namespace Data {
DESCRIBE(CoreModuleData) {
    FIELDS(id, version, displayName, subscriptionStream);
}
}  // namespace Data

}  // namespace Quorvane::ModuleInfo
