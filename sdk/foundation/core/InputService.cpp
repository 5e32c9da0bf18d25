/*
 * Creates one lasting object that handles presses, if the configuration asks for it, and destroys
 * it when the service stops.
 */
#include "sdk/foundation/core/InputService.h"

#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace engine;

namespace Quorvane::Input {

void InputService::OnInitialize() {
    // Read only at the start: a later change of the setting takes effect when the service is
    // started again. Without the object EventSystem() stays null.
    if (!Core::Config()->GetConfigNode<InputConfig>(InputConfig::ConfigKey)->createEventSystem) return;
    SceneObject* object = SceneObject::Create("Event System");
    eventSystem = object->Add<UiInput>();
    Scenes::Keep(object);
}

void InputService::OnDeinitialize() {
    // The whole object goes, not just the component. The test covers a service that never made
    // one.
    if (eventSystem) Destroy(eventSystem->Host());
}

DESCRIBE(InputConfig, Quorvane::Config::ConfigNode) {
    FIELDS(createEventSystem);
}
DESCRIBE(IInputService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/inputServiceType", "Quorvane.Input.InputService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(InputService, IInputService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService"});
}

}  // namespace Quorvane::Input
