/*
 * Keeps the old module names usable: each line declares an empty class that derives from the
 * service interface of today and is described as an interface marked obsolete. Code that names the
 * old class in a list of dependencies thereby still leads to the current service.
 */
#include "engine/core/Describe.h"
#include "sdk/foundation/core/DeclaredServices.h"
#include "sdk/foundation/core/IActivityService.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ILoggerConfiguratorService.h"
#include "sdk/foundation/core/InputService.h"
#include "sdk/foundation/core/ObsoleteModule.h"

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

namespace Engine {
// Stands in the inner namespace because the macro declares the class wherever it is used, and the
// namespace belongs to the full type name.
OBSOLETE_MODULE(IHostComponentModule, IHostComponentService);
}  // namespace Engine

}  // namespace Quorvane
