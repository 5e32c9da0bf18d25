#include "sdk/foundation/config/SerializedConfigNode.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/GenericDataPath.h"
#include "sdk/foundation/config/JsonParser.h"

using Quorvane::Serialization::Json::GenericDataPath;
using Quorvane::Serialization::Json::IGenericDataProvider;
using Quorvane::Serialization::Json::JsonParser;

namespace Quorvane::Config {

std::shared_ptr<PropertyTree> SerializedConfigNode::GenericData() {
    if (!genericData) genericData = JsonParser::ParseJsonToPropertyTree(serializedGenericData);
    return genericData;
}

void SerializedConfigNode::MarkDirty() {
    isDirty = true;
    isUpToDateWithConfig = false;
}

void SerializedConfigNode::UpdateIfDirty() {
    if (isDirty && genericData) serializedGenericData = JsonParser::GetJsonFromPropertyTree(*genericData);
    isDirty = false;
}

std::shared_ptr<PropertyTree> SerializedConfigNode::GetGenericData(std::string_view path) {
    return GenericDataPath::Find(GenericData(), path);
}
std::shared_ptr<PropertyTree> SerializedConfigNode::GetOrCreateGenericData(std::string_view path) {
    return GenericDataPath::AddPathContainers(GenericData(), path);
}

DESCRIBE(IGenericDataProvider) {
    IS_INTERFACE;
}
DESCRIBE(SerializedConfigNode, ConfigNode, IGenericDataProvider) {}

}  // namespace Quorvane::Config
