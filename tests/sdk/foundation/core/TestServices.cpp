/*
 * Describes the test services to the engine, binding each to the interface it implements. The
 * marks on the services list what they require, by name. The two circular ones name each other's
 * interface, so neither can have its requirement met first.
 */
#include "TestServices.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace Quorvane;

namespace Trial {

DESCRIBE(Clock, IDateTimeProviderService) {
    MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentModule"});  // by its old name
}
DESCRIBE(CircularData, Data::IDataService) {
    MARK(RequiredServicesAttribute{"Quorvane.States.IStateService"});
}
DESCRIBE(CircularStates, States::IStateService) {
    MARK(RequiredServicesAttribute{"Quorvane.Data.IDataService"});
}
DESCRIBE(NeedyAudio, Audio::IAudioService) {
    // Both names are requirements, given as plain strings, so a missing one isn't noticed when
    // this is compiled.
    MARK(RequiredServicesAttribute{"Quorvane.UI.IUIService", "Gone.Service"});
}
DESCRIBE(ThrowingAudio, Audio::IAudioService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(ThrowingClock, IDateTimeProviderService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(SlowPlugins, Plugins::IPluginsService) {
    MARK(RequiredServicesAttribute());
}

DESCRIBE(PatientHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Trial
