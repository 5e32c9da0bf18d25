#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonProperty.h"
#include "sdk/foundation/config/ProtectedSettings.h"
#include "sdk/foundation/config/StoredPatch.h"
#include "sdk/foundation/logging/Log.h"

using namespace Quorvane::Serialization::Json;

namespace Quorvane::Config {

static std::shared_ptr<PropertyTree> ReadPatch(std::string_view text, const PropertyTree& config) {
    try {
        // A clash half-way must not reach the live configuration.
        Json::GetPropertyTreeFromJson(Json::GetJsonFromPropertyTree(config))
            ->Update(*Json::GetPropertyTreeFromJson(text));
        auto patch = Json::GetPropertyTreeFromJson(text);
        ProtectedSettings::RemoveFrom(*patch);
        return patch;
    } catch (const std::exception& error) {
        Log::Error(std::string("Unable to apply patch. Invalid json format. Details in exception:\n") + error.what());
        return nullptr;
    }
}

static std::shared_ptr<PropertyTree> ReadPackedValues() {
    return Json::GetPropertyTreeFromJson(ConfigTools::LoadConfigText().value_or(""));
}

/// What a tree has and the wanted one lacks. A text stands for the whole entry of its key.
static std::shared_ptr<PropertyTree> FindSurplus(const PropertyTree& tree, const PropertyTree& wanted) {
    const auto surplus = std::make_shared<PropertyTree>();
    for (const auto& [key, group] : tree.PropertyTrees()) {
        if (const auto* wantedGroup = wanted.PropertyTrees().Find(key))
            surplus->AddPropertyTree(key, FindSurplus(*group, **wantedGroup));
        else
            surplus->AddProperty(key, "");
    }
    for (const auto& [key, text] : tree.Properties())
        if (!wanted.Properties().Contains(key)) surplus->AddProperty(key, "");
    return surplus;
}

static void RestorePackedValues(Config& config) {
    const auto packed = ReadPackedValues();
    config.Remove(*FindSurplus(config, *packed));
    config.Update(*packed);
}

/// What only the older patch had brought, and groups that it had made of texts: no value in the counter-patch can take
/// those back. Its "null"s for them go.
static std::shared_ptr<PropertyTree> TakeAdditions(PropertyTree& counter, const PropertyTree& live,
                                                   const PropertyTree& wanted) {
    const auto additions = std::make_shared<PropertyTree>();
    for (const auto& [key, child] : counter.PropertyTrees()) {
        const auto *group = live.PropertyTrees().Find(key), *wantedGroup = wanted.PropertyTrees().Find(key);
        if (group && wantedGroup) additions->AddPropertyTree(key, TakeAdditions(*child, **group, **wantedGroup));
    }
    std::vector<std::string> unknown;
    for (const auto& [key, old] : counter.Properties()) {
        const bool isUnknown = old->Value() == "null" && !wanted.Properties().Contains(key);
        const auto *group = live.PropertyTrees().Find(key), *wantedGroup = wanted.PropertyTrees().Find(key);
        if (group && wantedGroup)
            additions->AddPropertyTree(key, FindSurplus(**group, **wantedGroup));
        else if (group || isUnknown)
            additions->AddProperty(key, "");
        if (isUnknown) unknown.push_back(key);
    }
    for (const std::string& key : unknown) counter.RemoveProperty(key);
    return additions;
}

/// What takes the stored patch back; null when there is none. Without a readable counter-patch nobody knows what the
/// patch has changed: it goes, and the configuration begins anew.
static std::shared_ptr<PropertyTree> FindCounterPatch(Config& config) {
    if (!StoredPatch::IsInForce()) return nullptr;
    try {
        return StoredPatch::ReadCounterPatch();
    } catch (const std::exception& error) {
        Log::Error(std::string("Can't load last patch's counter-patch. Both are dropped: ") + error.what());
        StoredPatch::Delete();
        RestorePackedValues(config);
        return nullptr;
    }
}

void ConfigTools::ApplyPatch(std::string_view patchText, bool permanent) {
    if (StoredPatch::IsSameAs(patchText)) return Log::Info("New patch is identical to currently applied one");
    const auto config = LoadConfig();
    auto patch = ReadPatch(patchText, *config);
    if (!patch) return;
    const auto counter = FindCounterPatch(*config);
    if (permanent)
        StoredPatch::Save(patchText, *ThreeWayMerge(*patch, counter ? counter.get() : config.get(), config.get()));
    if (counter) {
        const auto wanted = ReadPackedValues();
        wanted->Update(*Json::GetPropertyTreeFromJson(patchText));
        config->Remove(*TakeAdditions(*counter, *config, *wanted));
        counter->Update(*patch);
        patch = counter;
    }
    config->Update(*patch);
}

/// A whole group as it was before: what the first check remembers of it over what stands in the second.
static std::shared_ptr<PropertyTree> CopyGroup(const PropertyTree* firstCheck, const PropertyTree* secondCheck) {
    const auto group = secondCheck ? Json::SerializeToPropertyTree(*secondCheck) : std::make_shared<PropertyTree>();
    if (firstCheck) group->Update(*firstCheck);
    return group;
}

std::shared_ptr<PropertyTree> ConfigTools::ThreeWayMerge(const PropertyTree& source, const PropertyTree* firstCheck,
                                                         const PropertyTree* secondCheck) {
    const auto merged = std::make_shared<PropertyTree>();
    const auto remember = [&](const std::string& key, const PropertyTree* changed) {
        const auto group = [&](const PropertyTree* check) { return check ? check->GetPropertyTree(key) : nullptr; };
        const auto text = [&](const PropertyTree* check) { return check ? check->GetProperty(key) : nullptr; };
        if (const auto first = text(firstCheck)) return merged->AddProperty(key, first);
        const auto first = group(firstCheck), second = group(secondCheck);
        if (first || second)
            return merged->AddPropertyTree(key, changed ? ThreeWayMerge(*changed, first.get(), second.get())
                                                        : CopyGroup(first.get(), second.get()));
        const auto old = text(secondCheck);
        return merged->AddProperty(key, old ? old : std::make_shared<JsonProperty>("null", JsonObjectType::Null));
    };
    for (const auto& [key, child] : source.PropertyTrees()) remember(key, child.get());
    for (const auto& [key, property] : source.Properties()) remember(key, nullptr);
    return merged;
}

void ConfigTools::DeleteLastConfigPatch() {
    StoredPatch::Delete();
}

}  // namespace Quorvane::Config
