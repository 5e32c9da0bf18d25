/*
 * Brings the services up and down as two coroutine chains behind Initialize and Deinitialize. A
 * start loads the configuration, stops leftovers of a failed start, sets up the remote config
 * handler, then finds, sorts and creates the services before starting them one after another. A
 * stop walks the same list backwards, then drops the list and the configuration. The three public
 * flags guard both entries: each is set before its coroutine begins and cleared before the
 * callback runs, so a callback may start the opposite operation.
 */
#include "sdk/foundation/core/CoreInitializer.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/DeclaredServices.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ServicesFacadeConfigNode.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Config::ConfigTools;
using Quorvane::Config::ServicesFacadeConfigNode;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Initialization {

void CoreInitializer::InitializeLocalConfig() {
    // Config is non-null after either outcome below, so a second call returns here; Start has to
    // look at isConfigReadable, not at the pointer, to learn whether loading worked.
    if (Config) return;
    try {
        Config = ConfigTools::LoadConfig();
        isConfigReadable = true;
    } catch (const std::exception& error) {
        Log::ErrorFormat("Cannot load the configuration:\n{0}", error.what());
        Config = std::make_shared<Quorvane::Config::Config>();
        isConfigReadable = false;
    }
}

void CoreInitializer::Initialize(std::function<void(bool)> callback) {
    if (IsInitialized)
        return Log::Warning("Core is already initialized. Cannot initialize it again until it's deinitialized.");
    if (IsInitializing)
        return Log::Warning(
            "Core is in process of initialization. Cannot Initialize it again until current "
            "initialization process fails or until it's deinitialized.");
    // Set before Start, which can suspend while services load; a second call during that time is
    // refused above.
    IsInitializing = true;
    (void)Start(std::move(callback));
}

Task<> CoreInitializer::Start(std::function<void(bool)> callback) {
    bool succeeded = false;
    try {
        InitializeLocalConfig();
        if (isConfigReadable) {
            // Has to come before the next two steps, because they replace the handler and the
            // service list that StopServices works on. On a first start both are empty and it does
            // nothing.
            co_await StopServices();  // those of a start that failed
            co_await InitializeRemoteConfigHandler();
            if (PrepareServices()) {
                // The task is kept and awaited one line later, so the report goes out without
                // waiting for all services to finish starting. It needs the instances that
                // PrepareServices has created.
                const Task<bool> start = StartServices();
                ReportChangedConfig();
                succeeded = co_await start;
            }
        }
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    Log::InfoFormat("'{0}' initialization finished with {1}.", "Core", succeeded ? "success" : "failure");
    // The flags change before the callback, so code in it already sees the final state and can
    // call Deinitialize, or Initialize again after a failure.
    IsInitializing = false;
    IsInitialized = succeeded;
    callback(succeeded);
}

Task<> CoreInitializer::InitializeRemoteConfigHandler() {
    const auto settings = Config->GetConfigNode<ServicesFacadeConfigNode>(ServicesFacadeConfigNode::ConfigKey);
    remoteConfigHandler =
        ReflectionUtility::CreateInstance<IRemoteConfigHandler>(settings->remoteConfigHandlerTypeName);
    // Without a handler there is nothing to download, and the start goes on with the local
    // configuration.
    if (!remoteConfigHandler) co_return;

    if (Device::facts.inEditor && !settings->loadRemoteConfigOnInitializationInEditor) {
        if (settings->waitForRemoteConfig)
            Log::WarningFormat("Loading remote config on initialization is disabled, so option '{0}'will not work",
                               "waitForRemoteConfig");
    } else if (remoteConfigHandler->IsAwaitable() && settings->waitForRemoteConfig) {
        // Start awaits this method before PrepareServices, so waiting here holds back the creation
        // of every service until the handler has called back. The other branch passes an empty
        // callback and lets the services start while the handler may still be loading.
        Completion<> downloaded;
        remoteConfigHandler->Initialize([downloaded] { downloaded.Set(); });
        co_await downloaded.GetTask();
    } else {
        remoteConfigHandler->Initialize({});
    }
}

bool CoreInitializer::PrepareServices() {
    // Comes first because CreateServiceInstance reports a wrong implementation through Exceptions
    // further down.
    Exceptions::Initialize(Config->GetPropertyTree("diagnostics"));

    const auto types = ReflectionUtility::GetInheritingTypes(Types::Of<ICoreService>(), true, true);
    std::vector<const Type*> configuredTypes;
    std::ranges::copy_if(types, std::back_inserter(configuredTypes),
                         [](const Type* type) { return type->Mark<ServiceTypeKeyAttribute>(); });
    // An implementation of a configurable interface must not be found on its own, or it would be
    // created beside the one that the configuration chooses. A second class behind IAudioService,
    // for example, is passed over by the first loop and gets in only when it is named under the
    // interface's key.
    const auto isConfigured = [&](const Type* type) {
        return std::ranges::any_of(configuredTypes, [&](const Type* configured) { return type->Is(*configured); });
    };

    ServiceList found;
    for (const Type* type : types)
        if (!type->isInterface && !type->isAbstract && !isConfigured(type))
            found.push_back(std::make_shared<CoreServiceInitializer>(CoreServiceInitializer::ForType(*type)));
    // Each configurable interface gives at most one service. One whose type name leads to no known
    // type has no ServiceType and is left out here, so CreateServiceInstance can rely on having
    // one.
    for (const Type* type : configuredTypes)
        if (auto service = CoreServiceInitializer::ForConfigurableType(*type, *Config); service.CanCreateInstance())
            found.push_back(std::make_shared<CoreServiceInitializer>(std::move(service)));

    // Takes over both lists; neither may be used after this line.
    const ServiceOrder order(std::move(found), std::move(configuredTypes));
    try {
        services = order.Sort();
    } catch (const std::exception& error) {
        Log::ErrorFormat(
            "Core initialization failed. Cyclic dependency between services found. Details can be found "
            "in inner exception:\n'{0}'",
            error.what());
        return false;
    }
    // Checked before the loop below, so no service object is created when a required one is
    // missing.
    if (!order.CheckRequiredServices()) return false;

    // Only the plain pointers are reset. The slots stay, and the loop replaces those whose
    // interface gets a new instance.
    instances.clear();
    for (const auto& service : services) {
        service->CreateServiceInstance();
        if (!service->ServiceInstance) continue;
        instances.push_back(service->ServiceInstance.get());
        // The interface is known only at run time, so an ordinary cast can't reach it. The cast to
        // void* gives the start of the whole object, from which Cast finds the part that is the
        // interface; with several bases that part can have another address.
        void* whole = dynamic_cast<void*>(service->ServiceInstance.get());
        if (void* interface = service->ServiceType->Cast(whole, *service->ServiceIdentifyingType))
            slots[service->ServiceIdentifyingType->fullName] = {service->ServiceInstance, interface};
    }
    return true;
}

/// Somebody may have tampered with the package.
void CoreInitializer::ReportChangedConfig() const {
    if (ConfigTools::IsConfigFileUnchanged) return;
    // The first plug-in service found gets the event; when there is none, the change goes
    // unreported.
    for (ICoreService* service : instances)
        if (auto* plugins = dynamic_cast<Plugins::IPluginsService*>(service))
            return plugins->LogEvent("core_config_hash_mismatch");
}

Task<bool> CoreInitializer::StartServices() {
    // Each service is awaited before the next is asked, so one that depends on another starts
    // after that one has finished its attempt.
    for (const auto& service : services) {
        const bool isStarted = co_await service->InitializeService();
        const std::string& name = service->ServiceType->fullName;
        Log::InfoFormat("Initialize service of type '{0}'", name);
        // A failure ends the whole start only if the service is marked for it and the
        // configuration doesn't list its class. With AudioService behind IAudioService, which is
        // declared with true, a failure stops the start unless "Quorvane.Audio.AudioService" is
        // among the ignored types.
        if (isStarted || !service->FailCoreInitializationOnServiceInitializationFail()) continue;
        const auto settings = Config->GetConfigNode<ServicesFacadeConfigNode>(ServicesFacadeConfigNode::ConfigKey);
        if (std::ranges::count(settings->ignoredInitializationFailureTypes, name)) continue;
        Log::ErrorFormat("Core initialization failed. Service that failed to initialize is '{0}'", name);
        // Later services are never asked to start. Those already running stay up until
        // StopServices runs at the beginning of the next Start.
        co_return false;
    }
    co_return true;
}

void CoreInitializer::Deinitialize(bool clearServiceInstances, std::function<void()> callback) {
    if (!IsInitialized) {
        Log::Warning("Cannot start deinitialization process until Core is initialized.");
        return callback();
    }
    if (IsDeinitializing) {
        Log::Warning(
            "Core is being deinitialized. Cannot start another deinitialization process until current one is "
            "finished.");
        return callback();
    }
    IsDeinitializing = true;
    Log::InfoFormat("Deinitializing Core class of type '{0}'", "Core");
    (void)Stop(clearServiceInstances, std::move(callback));
}

Task<> CoreInitializer::StopServices() {
    // Reverse order stops dependents before what they depend on. The test reads i before lowering
    // it, so three services give 2, 1, 0 and an empty list gives no pass, although i is unsigned.
    for (size_t i = services.size(); i-- > 0;) {
        // The mark is set before the attempt, so a service whose start failed is stopped too,
        // while those after it are skipped.
        if (!services[i]->wasAskedToStart) continue;
        Log::InfoFormat("Deinitialize service of type '{0}'", services[i]->ServiceType->fullName);
        co_await services[i]->DeinitializeService();
    }
    // Goes last, so services can still reach the handler while they shut down.
    if (remoteConfigHandler) {
        Completion<> stopped;
        remoteConfigHandler->Deinitialize([stopped] { stopped.Set(); });
        co_await stopped.GetTask();
        remoteConfigHandler = nullptr;
    }
}

Task<> CoreInitializer::Stop(bool clearServiceInstances, std::function<void()> callback) {
    co_await StopServices();
    // Must follow StopServices, which needs the list. Clearing Config afterwards makes the next
    // InitializeLocalConfig load it afresh.
    DropServices(clearServiceInstances);
    Config->ClearWeakReferences();
    Config = nullptr;
    IsInitialized = false;
    IsDeinitializing = false;
    callback();
}

void CoreInitializer::DropServices(bool clearServiceInstances) {
    // These plain pointers go before the objects they point to. Without clearServiceInstances the
    // slots keep their shared ownership, so the facade still returns the stopped services.
    instances.clear();
    if (clearServiceInstances) slots.clear();
    services.clear();
}

void* CoreInitializer::Slot(std::string_view identifyingType) const {
    // The map compares with std::less<>, so a string_view is looked up without building a string.
    const auto slot = slots.find(identifyingType);
    return slot == slots.end() ? nullptr : slot->second.get();
}

/// What has no dependencies between each other starts in this order.
TYPE_ORDER("Quorvane.IActivityService", "Quorvane.IDateTimeProviderService", "Quorvane.States.IStateService",
           "Quorvane.UI.IUIService", "Quorvane.Engine.IHostComponentService",
           "Quorvane.Logging.ILoggerConfiguratorService", "Quorvane.Localization.ILocalizationService",
           "Quorvane.Input.IInputService", "Quorvane.Audio.IAudioService", "Quorvane.Assets.IAssetsService",
           "Quorvane.Advertisements.IAdvertsService", "Quorvane.Plugins.IPluginsService", "Quorvane.Data.IDataService",

           "MultiProject.MultiProjectService", "Quorvane.CrossPromo.CrossPromoService",
           "Quorvane.TesterGUI.TesterGUIService", "Quorvane.TesterGUI.FpsCounter.FpsCounterService",
           "Quorvane.TesterGUI.Launcher.TesterGUILauncherService", "Quorvane.Advertisements.AdvertisementsService",
           "Quorvane.WebConfigurator.WebConfiguratorService",
           "Quorvane.WebConfigurator.Testing.UploadConfigDiffService",
           "Quorvane.Attribution.AppsFlyer.AppsFlyerService", "Quorvane.Privacy.ConsentService",
           "Quorvane.BusinessLogic.BusinessLogicService", "Quorvane.Facebook.FacebookService",
           "Quorvane.Firebase.FirebaseRemoteConfigService", "Quorvane.Firebase.Android.AndroidFirebaseMessagingService",
           "Quorvane.TikTokAppEvents.Android.AndroidTikTokAppEventsService",
           "Quorvane.Metadata.ApplicationMetadataService", "Quorvane.GoogleMobileAds.GoogleMobileAdsService",
           "Quorvane.Firebase.FirebaseService", "Quorvane.Native.Permissions.Android.AndroidNativePermissionsService",
           "Quorvane.Firebase.Android.AndroidFirebaseCrashlyticsService",
           "Quorvane.GoogleMobileAdsNative.GoogleImmersiveInGameAdsService",
           "Quorvane.AdvertisingId.Android.AndroidAdvertisingIdService",
           "Quorvane.Advertisements.UserJourney.Mediation.Android.AndroidMediationUserJourneyService",
           "Quorvane.RateMe.Android.AndroidRateMeService");

}  // namespace Quorvane::Initialization
