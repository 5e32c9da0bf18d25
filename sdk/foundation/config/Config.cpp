#include "sdk/foundation/config/Config.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/IPropertyTreeUpdateWatcher.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonConfigNode.h"
#include "sdk/foundation/config/LiveUpdate.h"
#include "sdk/foundation/logging/Log.h"

using engine::Type;
using engine::Types;
using Quorvane::Serialization::Json::Json;
using Quorvane::Utility::MadeObject;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane {

DESCRIBE(PropertyTree) {}

namespace Config {

MadeObject Config::GetDeserializedPropertyTree(const Type& type, std::string_view key) {
    const auto tree = GetPropertyTree(key);
    try {
        return tree ? DeserializePropertyTree(tree, type) : Default(type, key);
    } catch (const std::exception& error) {
        Log::Error("Error while deserializing config for key " + std::string(key) + ":\n" +
                   Types::ReadableName(typeid(error)) + "\n" + error.what() + "\n. Defaulting values");
        return Default(type, key);
    }
}

MadeObject Config::Default(const Type& type, std::string_view key) {
    MadeObject& made = defaultObjectsReferences[std::string(key)];
    if (made && made.type->Is(type)) return made;
    Log::Info("Could not find property tree data under " + std::string(key) + ". Defaulting values!");
    return made = ReflectionUtility::CreateInstance(&type);
}

MadeObject Config::DeserializePropertyTree(const std::shared_ptr<PropertyTree>& tree, const Type& type) {
    const MadeObject* cached = tree ? FindObjectOf(*tree) : nullptr;
    if (cached && cached->type->Is(type)) return *cached;
    if (cached)
        Log::Error("Requested property tree as type '" + type.name + "' is incompatible with instance cache (type '" +
                   cached->type->name +
                   "'). This error might be caused because an incorrect type or property tree key was selected "
                   "for getting a deserialized property tree from Config.");
    const MadeObject made = Json::DeserializeFromPropertyTree(type, tree);
    if (made) deserializedObjectsReferences[tree.get()] = {tree, made};
    return made;
}

const MadeObject* Config::FindObjectOf(const PropertyTree& tree) const {
    const auto found = deserializedObjectsReferences.find(&tree);
    const bool isLiving = found != deserializedObjectsReferences.end() && !found->second.tree.expired();
    return isLiving ? &found->second.made : nullptr;
}

std::string Config::GetConfigNodeKey(const Type& type) {
    if (type.Is<JsonConfigNode>()) return JsonConfigNode::GetConfigKey(type);
    Log::Error("Unable to retrieve config node key for config node of type '" + type.name +
               "'. Please provide config node explicitly for this type.");
    return "";
}

void Config::Update(const PropertyTree& patch) {
    PropertyTree::Update(patch);
    for (const auto& [key, child] : patch.PropertyTrees()) {
        const auto own = GetPropertyTree(key);
        const MadeObject* held = own ? FindObjectOf(*own) : nullptr;
        if (!held) continue;
        const MadeObject living = *held;  // handlers may ask for other objects
        LiveUpdate::UpdateContents({living.object.get(), living.type}, *child);
    }
}

static void RemoveEntries(PropertyTree& tree, const PropertyTree& entries) {
    for (const auto& [key, group] : entries.PropertyTrees())
        if (const auto* own = tree.PropertyTrees().Find(key)) RemoveEntries(**own, *group);
    for (const auto& [key, whole] : entries.Properties())
        if (!tree.RemoveProperty(key)) tree.RemovePropertyTree(key);
}

void Config::Remove(const PropertyTree& entries) {
    struct Touched {
        MadeObject living;
        std::shared_ptr<PropertyTree> tree, gone;  // the tree may be gone itself
    };
    std::vector<Touched> touched;
    const auto touch = [&](const std::string& key, const std::shared_ptr<PropertyTree>& gone) {
        const auto* own = PropertyTrees().Find(key);
        const MadeObject* held = own ? FindObjectOf(**own) : nullptr;
        if (held) touched.push_back({*held, gone ? *own : nullptr, gone ? gone : *own});
    };
    for (const auto& [key, gone] : entries.PropertyTrees())
        if (gone->Count() > 0) touch(key, gone);
    for (const auto& [key, whole] : entries.Properties()) touch(key, nullptr);

    RemoveEntries(*this, entries);
    for (const auto& [living, tree, gone] : touched) {
        const MadeObject anew = tree ? Json::DeserializeFromPropertyTree(*living.type, tree)
                                     : ReflectionUtility::CreateInstance(living.type);
        if (anew)
            LiveUpdate::ResetContents({living.object.get(), living.type}, {anew.object.get(), anew.type}, *gone, !tree);
    }
}

void Config::OnObjectChanged() {
    PropertyTree::OnObjectChanged();
    const MadeObject* whole = FindObjectOf(*this);
    if (!whole) return;
    const engine::Instance object{whole->object.get(), whole->type};
    if (auto* watcher = ReflectionUtility::Cast<IPropertyTreeUpdateWatcher>(object))
        watcher->OwnerPropertyTreeUpdated();
    if (auto* watcher = ReflectionUtility::Cast<IContainerUpdateWatcher>(object)) watcher->OwnerContainerUpdated();
}

DESCRIBE(Config, PropertyTree) {}
DESCRIBE(IPropertyTreeUpdateWatcher) {
    IS_INTERFACE;
}
DESCRIBE(IContainerUpdateWatcher) {
    IS_INTERFACE;
}

}  // namespace Config
}  // namespace Quorvane
