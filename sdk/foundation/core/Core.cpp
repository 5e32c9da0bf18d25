#include "sdk/foundation/core/Core.h"

#include "engine/text/Locale.h"
#include "sdk/foundation/core/CoreInitializer.h"
#include "sdk/foundation/core/ThreadUtility.h"

using namespace engine;
using Quorvane::Initialization::CoreInitializer;

static Static<std::shared_ptr<CoreInitializer>> initializer;
static Static<bool> isDeinitializing = false, isShuttingDown = false;
static Static<SceneRef> scene;

static bool StartsByItself(const Quorvane::PropertyTree& config) {
    const auto setting = config.GetProperty("servicesFacade/initializeCoreAutomatically");
    return !setting || Lower(setting->Value(), Locale::Invariant()) == "true";
}

CoreInitializer& Core::Initializer() {
    if (!initializer) {
        initializer = std::make_shared<CoreInitializer>();
        initializer->InitializeLocalConfig();
        if (StartsByItself(*initializer->Config)) Initialize();
    }
    return *initializer;
}

/// Starts the services with the first scene when nobody has asked for one before.
static void UseCore() {
    Core::IsInitialized();
}
PROCESS_HOOK(AfterFirstScene, UseCore);

bool Core::IsInitialized() {
    return Initializer().IsInitialized;
}
bool Core::IsInitializing() {
    return Initializer().IsInitializing;
}
bool Core::IsDeinitializing() {
    return isDeinitializing;
}
bool Core::IsShuttingDown() {
    return isShuttingDown;
}

const std::vector<Quorvane::ICoreService*>& Core::Services() {
    return Initializer().Services();
}

std::shared_ptr<Quorvane::Config::Config> Core::Config() {
    CoreInitializer& initializer = Initializer();
    initializer.InitializeLocalConfig();
    return initializer.Config;
}

SceneRef Core::Scene() {
    if (!scene.IsOpen()) scene = Scenes::Create("Core");
    return scene;
}

void Core::Initialize(std::function<void(bool)> callback) {
    CoreInitializer& initializer = Initializer();
    if (initializer.IsInitialized || initializer.IsInitializing) return;
    WillInitialize.Raise();
    initializer.Initialize([callback](bool succeeded) {
        (succeeded ? InitializationSucceeded : InitializationFailed).Raise();
        if (callback) callback(succeeded);
    });
}

static void Stop(bool clearServiceInstances, std::function<void()> callback) {
    isDeinitializing = true;
    initializer->Deinitialize(clearServiceInstances, [callback] {
        isDeinitializing = false;
        isShuttingDown = false;
        Core::Deinitialized.Raise();
        if (callback) callback();
    });
}

void Core::Deinitialize(std::function<void()> callback) {
    Initializer();
    WillDeinitialize.Raise();
    for (SceneObject* root : Scene().Roots()) Destroy(root);
    Stop(true, std::move(callback));
}

void Core::ShutDown(bool clearServiceInstances, std::function<void()> callback) {
    Initializer();
    isShuttingDown = true;
    WillDeinitialize.Raise();
    Stop(clearServiceInstances, std::move(callback));
}
