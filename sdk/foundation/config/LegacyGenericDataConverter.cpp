#include "sdk/foundation/config/LegacyGenericDataConverter.h"

#include <map>
#include <stdexcept>

#include "sdk/foundation/config/GenericDataPath.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::Serialization::Json {

namespace {

using Tree = std::shared_ptr<PropertyTree>;
using Nodes = std::map<std::string, const GenericObjectNode*>;

/// "type" is no value but tells a class.
constexpr const char* typeKey = "type";

Tree TryRead(const std::string& json) {
    try {
        return Json::GetPropertyTreeFromJson(json);
    } catch (const std::exception&) {
        return nullptr;
    }
}

/// Each text becomes a group that holds it.
void ConvertPropertiesToContainersWithValue(PropertyTree& tree) {
    const auto properties = tree.Properties();
    for (const auto& [key, child] : tree.PropertyTrees()) ConvertPropertiesToContainersWithValue(*child);
    for (const auto& [key, property] : properties) {
        if (key == typeKey) continue;
        const auto container = std::make_shared<PropertyTree>();
        container->AddProperty(JsonSerializer::EncodedValueKey, property);
        tree.RemoveProperty(key);
        tree.AddPropertyTree(key, container);
    }
}

void ParseNode(const Nodes& nodes, const Tree& parent, const GenericObjectNode& node, const std::string& name) {
    if (name == typeKey || (node.children.empty() && node.value.empty())) return;
    if (const Tree read = node.children.empty() ? TryRead(node.value) : nullptr) {
        parent->AddPropertyTree(name, read);
        return ConvertPropertiesToContainersWithValue(*read);
    }
    const Tree container = GenericDataPath::AddPathContainers(parent, name);
    if (!container) return;
    if (node.children.empty()) container->AddOrUpdateProperty(JsonSerializer::EncodedValueKey, node.value);
    if (!node.type.empty()) container->AddOrUpdateProperty(JsonSerializer::EncodedTypeKey, node.type);
    for (size_t i = 0; i < node.children.size(); ++i) {
        const auto& [childName, guid] = node.children[i];
        const auto child = nodes.find(guid);
        if (child == nodes.end()) throw std::invalid_argument("Unknown generic object " + guid);
        ParseNode(nodes, container, *child->second, childName.empty() ? std::to_string(i) : childName);
    }
}

}  // namespace

Tree LegacyGenericDataConverter::ConvertLegacyGenericDataToContainer(const ILegacyGenericDataProvider& provider) {
    Nodes nodes;
    for (const GenericObjectNode& node : provider.GenericObjects())
        if (!nodes.emplace(node.propertyGuid, &node).second)
            throw std::invalid_argument("Generic object " + node.propertyGuid + " stands there twice");
    const auto converted = std::make_shared<PropertyTree>();
    for (const GenericObjectNode& root : provider.RootGenericObjects()) ParseNode(nodes, converted, root, root.path);
    return converted;
}

}  // namespace Quorvane::Serialization::Json
