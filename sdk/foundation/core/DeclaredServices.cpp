/*
 * Describes service interfaces to the type system with the attributes that the initializer reads:
 * the mark for lookup, the configuration key with its default class, and whether a failed start
 * fails the core.
 */
#include "sdk/foundation/core/DeclaredServices.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/IGameServicesService.h"
#include "sdk/foundation/core/ServiceAttributes.h"

/// Looked up by the interface; an implementation can be named under `key`.
#define DECLARE_SERVICE(Interface, key, defaultType, failsCore)                           \
    DESCRIBE(Interface, ICoreService) {                                                   \
        IS_INTERFACE;                                                                     \
        MARK(Initialization::ServiceIdentifyingTypeAttribute());                          \
        MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/" key, defaultType}); \
        MARK(Initialization::ServiceInitializationConfigurationAttribute{failsCore});     \
    }                                                                                     \
    static_assert(true)

namespace Quorvane {

DECLARE_SERVICE(IDateTimeProviderService, "dateTimeServiceType", "", false);
DECLARE_SERVICE(States::IStateService, "stateServiceType", "Quorvane.States.StateService", true);
DECLARE_SERVICE(UI::IUIService, "uiModuleType", "Quorvane.UI.UIService", true);
DECLARE_SERVICE(Audio::IAudioService, "audioServiceType", "Quorvane.Audio.AudioService", true);
DECLARE_SERVICE(Advertisements::IAdvertsService, "advertsServiceType", "Quorvane.Advertisements.AdvertsService", true);
// With false here, the core starts even when this service fails, whatever the implementing class
// is marked with.
DECLARE_SERVICE(Plugins::IPluginsService, "pluginsServiceType", "Quorvane.TestPlugins.TestPluginsService", false);
DECLARE_SERVICE(Data::IDataService, "dataServiceType", "Quorvane.Data.DataService", true);

// Has no type key, so PrepareServices finds an implementing class by itself and
// FindIdentifyingType leads from it to this interface. Without a failure mark here, the class's
// own mark decides.
DESCRIBE(GameServices::IGameServicesService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane
