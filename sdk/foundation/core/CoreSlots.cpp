#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreInitializer.h"
#include "sdk/foundation/core/DeclaredServices.h"
#include "sdk/foundation/core/IActivityService.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/InputService.h"
#include "sdk/foundation/logging/ILoggerConfiguratorService.h"
#if __has_include("sdk/foundation/localization/ILocalizationService.h")
#include "sdk/foundation/localization/ILocalizationService.h"
#endif
#if __has_include("sdk/foundation/assets/IAssetsService.h")
#include "sdk/foundation/assets/IAssetsService.h"
#endif

using namespace Quorvane;

template <class T>
static T* Slot(const Initialization::CoreInitializer& initializer) {
    return dynamic_cast<T*>(initializer.Slot(engine::Types::Of<T>()));
}

Engine::IHostComponentService* Core::HostComponent() { return Slot<Engine::IHostComponentService>(Initializer()); }
Logging::ILoggerConfiguratorService* Core::LoggerConfigurator() {
    return Slot<Logging::ILoggerConfiguratorService>(Initializer());
}
Input::IInputService* Core::Input() { return Slot<Input::IInputService>(Initializer()); }
IActivityService* Core::Activity() { return Slot<IActivityService>(Initializer()); }
Initialization::IRemoteConfigHandler* Core::RemoteConfigHandler() { return Initializer().RemoteConfigHandler().get(); }

Data::IDataService* Core::Data() { return Slot<Data::IDataService>(Initializer()); }
States::IStateService* Core::States() { return Slot<States::IStateService>(Initializer()); }
Advertisements::IAdvertsService* Core::Adverts() { return Slot<Advertisements::IAdvertsService>(Initializer()); }
Audio::IAudioService* Core::Audio() { return Slot<Audio::IAudioService>(Initializer()); }
Plugins::IPluginsService* Core::Plugins() { return Slot<Plugins::IPluginsService>(Initializer()); }
UI::IUIService* Core::UI() { return Slot<UI::IUIService>(Initializer()); }
