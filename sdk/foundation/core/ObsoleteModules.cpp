#include "engine/core/Describe.h"
#include "sdk/foundation/core/DeclaredServices.h"
#include "sdk/foundation/core/IActivityService.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/InputService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/logging/ILoggerConfiguratorService.h"

/// Services were called modules once. A dependency on one of the old names means the service of today.
#define OBSOLETE_MODULE(Module, Service) \
    class Module : public Service {};    \
    DESCRIBE(Module, Service) {          \
        IS_INTERFACE;                    \
        MARK(ObsoleteAttribute());       \
    }                                    \
    static_assert(true)

namespace Quorvane {

OBSOLETE_MODULE(IActivityModule, IActivityService);
OBSOLETE_MODULE(IInputModule, Input::IInputService);
OBSOLETE_MODULE(IAudioModule, Audio::IAudioService);
OBSOLETE_MODULE(IDataModule, Data::IDataService);
OBSOLETE_MODULE(IStateModule, States::IStateService);
OBSOLETE_MODULE(IUIModule, UI::IUIService);
OBSOLETE_MODULE(IPluginsModule, Plugins::IPluginsService);
OBSOLETE_MODULE(IAdvertsModule, Advertisements::IAdvertsService);
OBSOLETE_MODULE(ILoggerConfiguratorModule, Logging::ILoggerConfiguratorService);
OBSOLETE_MODULE(ILocaleModule, Localization::ILocalizationService);

namespace Engine {
OBSOLETE_MODULE(IHostComponentModule, IHostComponentService);
}  // namespace Engine

}  // namespace Quorvane
