#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Scenes.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane {
class IActivityService;
}
namespace Quorvane::Advertisements {
class IAdvertsService;
}
namespace Quorvane::Assets {
class IAssetsService;
}
namespace Quorvane::Audio {
class IAudioService;
}
namespace Quorvane::Config {
class Config;
}
namespace Quorvane::Data {
class IDataService;
}
namespace Quorvane::Engine {
class IHostComponentService;
}
namespace Quorvane::Initialization {
class CoreInitializer;
class IRemoteConfigHandler;
}  // namespace Quorvane::Initialization
namespace Quorvane::Input {
class IInputService;
}
namespace Quorvane::Localization {
class ILocalizationService;
}
namespace Quorvane::Logging {
class ILoggerConfiguratorService;
}
namespace Quorvane::Plugins {
class IPluginsService;
}
namespace Quorvane::States {
class IStateService;
}
namespace Quorvane::UI {
class IUIService;
}

/// The one entrance to the SDK. It starts every service in the order of their needs and hands them out.
/// Its first use loads the configuration and, unless that says otherwise, starts the SDK. Main thread only.
class Core {
public:
    static inline engine::Static<engine::Event<>> WillInitialize, InitializationSucceeded, InitializationFailed,
        WillDeinitialize, Deinitialized;

    static bool IsInitialized();
    static bool IsInitializing();
    static bool IsDeinitializing();
    static bool IsShuttingDown();

    /// Calls the method at once when the SDK runs, and after every later start: each brings new services, to which
    /// whoever listened to the old ones has to subscribe. Ends with the owner.
    template <class Owner, class Method>
    static void AtEachStart(Owner&& owner, Method method) {
        const bool isRunning = IsInitialized();  // the first use may start it
        const engine::Handler<> handler(std::forward<Owner>(owner), method);
        InitializationSucceeded.Subscribe(handler);
        if (isRunning) handler();
    }

    /// The callback gets the result once. A start that is under way or done ignores the call and the callback.
    static void Initialize(std::function<void(bool succeeded)> callback = {});
    /// Stops the services in reverse order and drops them.
    static void Deinitialize(std::function<void()> callback = {});
    /// The same without touching the scene "Core"; the services are dropped only when asked.
    static void ShutDown(bool clearServiceInstances, std::function<void()> callback = {});

    /// The first service, in order of start, that is a T; null without one, and while the SDK is stopped.
    /// During a start also one that has not started yet.
    template <class T>
    static T* GetService() {
        for (Quorvane::ICoreService* service : Services())
            if (T* found = dynamic_cast<T*>(service)) return found;
        return nullptr;
    }
    template <class T>
    [[deprecated("GetService")]] static T* GetModule() {
        return GetService<T>();
    }

    /// Never null.
    static std::shared_ptr<Quorvane::Config::Config> Config();
    /// The scene "Core", made when it is not open.
    static engine::SceneRef Scene();

    // Services by name; null while the SDK is stopped.
    static Quorvane::Engine::IHostComponentService* HostComponent();
    static Quorvane::Logging::ILoggerConfiguratorService* LoggerConfigurator();
    static Quorvane::Localization::ILocalizationService* Localization();
    static Quorvane::Localization::ILocalizationService* Locale() { return Localization(); }
    static Quorvane::Assets::IAssetsService* Assets();
    static Quorvane::Input::IInputService* Input();
    static Quorvane::IActivityService* Activity();
    static Quorvane::Initialization::IRemoteConfigHandler* RemoteConfigHandler();

    // Declared services; nothing implements them yet.
    static Quorvane::Data::IDataService* Data();
    static Quorvane::States::IStateService* States();
    static Quorvane::Advertisements::IAdvertsService* Adverts();
    static Quorvane::Audio::IAudioService* Audio();
    static Quorvane::Plugins::IPluginsService* Plugins();
    static Quorvane::UI::IUIService* UI();

private:
    static Quorvane::Initialization::CoreInitializer& Initializer();
    static const std::vector<Quorvane::ICoreService*>& Services();
};
