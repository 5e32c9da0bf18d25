/*
 * Wraps one service class with what the core must know about it: the type it is looked up by, its
 * dependencies read from attributes, and its instance. The factories choose the class, directly or
 * through the configuration, and the constructor reads the attributes. CreateServiceInstance has
 * to come before InitializeService, and synchronous and event-based services both end in a task
 * that the caller can await.
 */
#include "sdk/foundation/core/CoreServiceInitializer.h"

#include <stdexcept>

#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/PropertyTree.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/core/IAsyncCoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Initialization {

/// The first interface that says so, else the class itself.
static const Type& FindIdentifyingType(const Type& serviceType) {
    // Goes from the class up through its bases, so a marked interface of the class itself wins
    // over one of a base.
    for (const Type* type = &serviceType; type; type = type->base)
        for (const Type* interface : type->interfaces)
            if (interface->Mark<ServiceIdentifyingTypeAttribute>()) return *interface;
    return serviceType;
}

static const Type* ResolveServiceType(const Type& interface, const PropertyTree& config) {
    // The interface must carry this mark; PrepareServices passes only those that do.
    const auto& key = *interface.Mark<ServiceTypeKeyAttribute>();
    const auto configured = config.GetProperty(key.TypeKey);
    if (!configured || configured->Value().empty())
        return ReflectionUtility::GetTypeIncludingFormerNames(key.DefaultType);
    // A configured name that isn't known doesn't fall back to the default type: the result is null
    // and the service is left out.
    const Type* type = ReflectionUtility::GetTypeIncludingFormerNames(configured->Value());
    if (!type)
        Log::ErrorFormat(
            "The reflected type {0} was not found in Assembly. This might have happened because of "
            "namespace change. Please verify your 'Services Facade Config'",
            configured->Value());
    return type;
}

CoreServiceInitializer CoreServiceInitializer::ForType(const Type& serviceType) {
    return {FindIdentifyingType(serviceType), &serviceType, "TypeCoreServiceInitializer"};
}
CoreServiceInitializer CoreServiceInitializer::ForConfigurableType(const Type& interface, const PropertyTree& config) {
    return {interface, ResolveServiceType(interface, config), "TypeConfigurableCoreServiceInitializer"};
}

CoreServiceInitializer::CoreServiceInitializer(const Type& identifyingType, const Type* serviceType, const char* kind)
    : ServiceType(serviceType), ServiceIdentifyingType(&identifyingType), kind(kind) {
    if (serviceType) ReadDependencies();
}

static std::vector<ServiceName> Resolve(const std::vector<std::string>& names) {
    std::vector<ServiceName> resolved;
    for (const std::string& name : names)
        resolved.push_back({name, ReflectionUtility::GetTypeIncludingFormerNames(name)});
    return resolved;
}

void CoreServiceInitializer::ReadDependencies() {
    // The older attribute counts only when the newer one is absent; the two lists are not merged.
    // The flag is set even for an empty list, which tells "needs nothing" from "has not said".
    if (const auto* required = ServiceType->Mark<RequiredServicesAttribute>()) {
        hasRequiredServices = true;
        RequiredServices = Resolve(required->RequiredServicesTypeNames);
    } else if (const auto* older = ServiceType->Mark<RequiredModulesAttribute>()) {
        hasRequiredServices = true;
        RequiredServices = Resolve(older->RequiredModulesTypeNames);
    }
    if (const auto* after = ServiceType->Mark<InitializeAfterServicesAttribute>())
        InitializeAfterServices = Resolve(after->ServicesTypeNames);
    else if (const auto* older = ServiceType->Mark<InitializeAfterModulesAttribute>())
        InitializeAfterServices = Resolve(older->ModulesTypeNames);
}

bool CoreServiceInitializer::FailCoreInitializationOnServiceInitializationFail() const {
    using Flag = ServiceInitializationConfigurationAttribute;
    // The mark on the interface decides, even when it says false; the class is asked only when the
    // interface has none. Without either mark a failure is tolerated.
    const Flag* flag = ServiceIdentifyingType->Mark<Flag>();
    if (!flag) flag = ServiceType->Mark<Flag>();
    return flag && flag->FailCoreInitializationOnServiceInitializationFail;
}

bool CoreServiceInitializer::Matches(const Type* type) const {
    if (!type) return false;
    if (type == ServiceType || type == ServiceIdentifyingType) return true;
    // A dependency on an obsolete type also counts when it is an ancestor or a descendant of the
    // identifying type, so old names in attributes still find the service.
    return type->Mark<ObsoleteAttribute>() && (type->Is(*ServiceIdentifyingType) || ServiceIdentifyingType->Is(*type));
}

std::string CoreServiceInitializer::Describe() const {
    return ServiceType->fullName + " - " + kind;
}

void CoreServiceInitializer::CreateServiceInstance() {
    ServiceInstance = ServiceType->Create<ICoreService>();
    if (ServiceType->Is(*ServiceIdentifyingType)) return;
    Exceptions::Throw(std::runtime_error("'" + ServiceType->fullName + "' is not an implementation of '" +
                                         ServiceIdentifyingType->fullName + "'. Invalid 'Services Facade Config'."));
}

Task<bool> CoreServiceInitializer::InitializeService() {
    if (!ServiceInstance) co_return false;
    // Set before the attempt, so StopServices also cleans up after a start that threw halfway.
    wasAskedToStart = true;
    try {
        if (auto* async = dynamic_cast<IAsyncCoreService*>(ServiceInstance.get()))
            co_return co_await InitializeAsyncService(*async);
        Log::InfoFormat("Will initialize service synchronously: {0}", ServiceIdentifyingType->name);
        ServiceInstance->Initialize();
        co_return ServiceInstance->IsInitialized();
    } catch (const std::exception& error) {
        Log::ErrorFormat("Exception while initializing services:\n{0}", error.what());
    }
    co_return false;
}

Task<bool> CoreServiceInitializer::InitializeAsyncService(IAsyncCoreService& service) {
    Completion<bool> report;
    // A running service would send no new event, so the result is set at once.
    if (service.IsInitialized()) {
        report.Set(true);
        return report.GetTask();
    }
    // Subscribed before Initialize, since the service may report from within that call. The
    // lambdas hold their own copies of report because this method returns before a later event
    // comes. It is no coroutine, so an exception from Initialize goes straight to the try block of
    // InitializeService.
    service.InitializationSucceeded.Subscribe([report] { report.Set(true); });
    service.InitializationFailed.Subscribe([report] { report.Set(false); });
    Log::InfoFormat("Will initialize service asynchronously: {0}", ServiceIdentifyingType->name);
    service.Initialize();
    return report.GetTask();
}

Task<> CoreServiceInitializer::DeinitializeService() {
    Completion<> report;
    auto* async = dynamic_cast<IAsyncCoreService*>(ServiceInstance.get());
    if (async) async->Deinitialized.Subscribe([report] { report.Set(); });
    // A synchronous service is done when Deinitialize returns; an asynchronous one when its event
    // arrives. An exception completes the report as well, or StopServices would wait forever for
    // an event that may not come.
    try {
        ServiceInstance->Deinitialize();
        if (!async) report.Set();
    } catch (const std::exception& error) {
        Log::ErrorFormat("Exception while deinitializing services:\n{0}", error.what());
        report.Set();
    }
    return report.GetTask();
}

}  // namespace Quorvane::Initialization
