#include "sdk/foundation/config/ConfigNode.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/DiagnosticsConfig.h"
#include "sdk/foundation/config/JsonConfigNode.h"
#include "sdk/foundation/config/ReflectionUtility.h"

namespace Quorvane {

DESCRIBE(IDeserializationCallback) {
    IS_INTERFACE;
}
DESCRIBE(IExternalUpdateController) {
    IS_INTERFACE;
}
DESCRIBE(IExternalUpdateNotifier) {
    IS_INTERFACE;
}

namespace Config {

void ConfigNode::NotifyUpdatedExternally() {
    OnContentExternallyUpdated();
    UpdatedExternally.Raise();
}

void JsonConfigNode::NotifyUpdatedExternally() {
    OnContentExternallyUpdated();
    UpdatedExternally.Raise();
}

std::string JsonConfigNode::GetTypeName(const engine::Type& type) {
    return Utility::ReflectionUtility::GetStoredName(type);
}

DESCRIBE(ConfigNode, IDeserializationCallback, IExternalUpdateController, IExternalUpdateNotifier) {
    FIELD(useThisConfig).With(DontSerializeToConfig());
    FIELD(isUpToDateWithConfig).With(DontSerializeToConfig());
}
DESCRIBE(JsonConfigNode, IExternalUpdateController, IExternalUpdateNotifier) {}
DESCRIBE(DiagnosticsConfig, ConfigNode) {
    FIELDS(throwExceptions);
}

}  // namespace Config
}  // namespace Quorvane
