/*
 * Implements the facade's accessors, each of which asks the initializer for the slot under an
 * interface's full name. They return null while the slot is empty and give no ownership to the
 * caller.
 */
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreInitializer.h"

/// A service that the facade shows by name. Its interface need not be known here.
#define SERVICE_SLOT(Interface, name, fullName)                       \
    Interface* Core::name() {                                         \
        return static_cast<Interface*>(Initializer().Slot(fullName)); \
    }

using namespace Quorvane;

// The cast from void* holds only because the slot stores the address of that very interface. The
// type and the string in each line must therefore name the same interface; the compiler can't
// check the pair.
SERVICE_SLOT(Engine::IHostComponentService, HostComponent, "Quorvane.Engine.IHostComponentService")
SERVICE_SLOT(Logging::ILoggerConfiguratorService, LoggerConfigurator, "Quorvane.Logging.ILoggerConfiguratorService")
SERVICE_SLOT(Localization::ILocalizationService, Localization, "Quorvane.Localization.ILocalizationService")
SERVICE_SLOT(Assets::IAssetsService, Assets, "Quorvane.Assets.IAssetsService")
SERVICE_SLOT(Input::IInputService, Input, "Quorvane.Input.IInputService")
SERVICE_SLOT(IActivityService, Activity, "Quorvane.IActivityService")
SERVICE_SLOT(Data::IDataService, Data, "Quorvane.Data.IDataService")
SERVICE_SLOT(States::IStateService, States, "Quorvane.States.IStateService")
SERVICE_SLOT(Advertisements::IAdvertsService, Adverts, "Quorvane.Advertisements.IAdvertsService")
SERVICE_SLOT(Audio::IAudioService, Audio, "Quorvane.Audio.IAudioService")
SERVICE_SLOT(Plugins::IPluginsService, Plugins, "Quorvane.Plugins.IPluginsService")
SERVICE_SLOT(UI::IUIService, UI, "Quorvane.UI.IUIService")

Initialization::IRemoteConfigHandler* Core::RemoteConfigHandler() {
    // Null before a start has created the handler and again after StopServices.
    return Initializer().RemoteConfigHandler().get();
}
