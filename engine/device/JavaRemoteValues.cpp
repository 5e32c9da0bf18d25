/*
 * Plays a remote configuration service whose values come from a JSON file in the package. A
 * fetch() reads them through PackedValues, wraps them with RemoteValues and sends the result as
 * the answer "FetchSucceeded". The program then asks that object for its changed and removed
 * entries, which the class fetchData reads back from the fields set here. The field names
 * therefore have to agree between RemoteValues and fetchData.
 */
#include "engine/device/JavaRemoteValues.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/device/JavaClass.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"

namespace engine {

static constexpr const char* ValuesClass = "com.quorvane.firebase.remoteconfig.FetchData";
static constexpr const char* EntryClass = "com.quorvane.firebase.remoteconfig.Entry";

// Each pair becomes an entry object with the fields "key" and "value", collected in an ArrayList.
// Without a `removed` list that field stays absent and getRemovedEntries() gives null, while an
// empty list gives an empty ArrayList.
JavaRef RemoteValues(const Map<std::string, std::string>& changed, bool isFetched,
                     const std::optional<std::vector<std::string>>& removed) {
    JavaArguments entries;
    for (const auto& [key, value] : changed) {
        const JavaRef entry = NewJavaObject(EntryClass);
        entry.Object()->fields = {{"key", key}, {"value", value}};
        entries.emplace_back(entry);
    }
    const JavaRef values = NewJavaObject(ValuesClass);
    values.Object()->fields = {{"fetched", isFetched}, {"changed", NewJavaObject("java.util.ArrayList", entries)}};
    if (removed)
        values.Object()->fields["removed"] =
            NewJavaObject("java.util.ArrayList", JavaArguments(removed->begin(), removed->end()));
    return values;
}

namespace {

/// What the package brings. Without any value a fetch would count as failed.
Map<std::string, std::string> PackedValues() {
    Map<std::string, std::string> values;
    if (const auto bytes = Files::TryRead(Paths::Package() + "/outside/remote.json")) {
        // The last two arguments turn exceptions off and allow comments in the file. Broken JSON
        // then yields a discarded value, which is no object and ends in the error below. Strings
        // are taken without their quotes and other values as JSON text, so 5 becomes "5" and true
        // becomes "true".
        const auto json = nlohmann::ordered_json::parse(bytes->begin(), bytes->end(), nullptr, false, true);
        if (json.is_object())
            for (const auto& [key, value] : json.items())
                values[key] = value.is_string() ? value.get<std::string>() : value.dump();
        else
            Log::Error("The package's outside/remote.json is no JSON object");
    }
    // Reached with a missing file, broken JSON and an empty object alike.
    if (values.IsEmpty()) values["demo"] = "true";
    return values;
}

const JavaClass fetchData(ValuesClass,
                          {{"getChangedEntries()", [](const JavaCall& call) { return call.self.Field("changed"); }},
                           {"getRemovedEntries()",
                            [](const JavaCall& call) {
                                // Find tells a field that was not set from one that holds an empty
                                // list.
                                const JavaValue* removed = call.self.Object()->fields.Find("removed");
                                return removed ? *removed : JavaValue();
                            }}},
                          JavaClass::Journalled::No);

const JavaClass remoteConfig("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper",
                             {{"static getInstance()", OwnJavaClass},
                              {"setEngineProxyListener(listener)"},
                              {"initialize(long)", [](const JavaCall& call) { call.Answer("InitializeSucceeded"); }},
                              {"fetch()", [](const JavaCall& call) {
                                   // The file is read again at each fetch, so a changed file takes
                                   // effect without a restart.
                                   call.Answer("FetchSucceeded", RemoteValues(PackedValues()));
                               }}});

}  // namespace
}  // namespace engine
