/*
 * Works out the order in which services start and checks that their declared needs can be met.
 * Sort asks FindDependencies for the predecessors of each service and leaves the ordering to
 * TopologicalSort. CheckRequiredServices is a separate pass that only reads and logs; Sort does
 * not call it.
 */
#include "sdk/foundation/core/ServiceOrder.h"

#include <algorithm>

#include "sdk/foundation/core/ExtensionMethods.h"
#include "sdk/foundation/logging/Log.h"

using engine::Type;

namespace Quorvane::Initialization {

ServiceList ServiceOrder::FindDependencies(const CoreServiceInitializer& service) const {
    ServiceList found;
    const auto add = [&](const auto& isMeant) { std::ranges::copy_if(services, std::back_inserter(found), isMeant); };
    const auto isNamedIn = [](const std::vector<ServiceName>& names) {
        return [&names](const auto& other) {
            // The returned test holds the list by reference, which works because the lists belong
            // to the service and the test is used up within this call.
            return std::ranges::any_of(names, [&](const ServiceName& name) { return other->Matches(name.type); });
        };
    };
    add(isNamedIn(service.InitializeAfterServices));
    // The flag decides, not the length of the list: a declared but empty list adds nothing, while
    // an undeclared one leads to the configured identities below.
    if (service.hasRequiredServices)
        add(isNamedIn(service.RequiredServices));
    else
        add([&](const auto& other) {
            return std::ranges::any_of(configuredIdentities, [&](const Type* type) { return other->Matches(type); });
        });
    return found;
}

ServiceList ServiceOrder::Sort() const {
    return TopologicalSort(
        services, [this](const auto& service) { return FindDependencies(*service); },
        [](const auto& service) { return service->Describe(); });
}

bool ServiceOrder::CheckRequiredServices() const {
    bool areMet = true;
    // The call stands on the right of &=, so it runs even after a failure and every service gets
    // its own log entry.
    for (const auto& service : services) areMet &= CheckRequiredServices(*service);
    return areMet;
}

bool ServiceOrder::CheckRequiredServices(const CoreServiceInitializer& service) const {
    std::string missing, redundant;
    // Counts the implementations of each required type, and exactly one is accepted. None puts the
    // name into `missing`, two or more put it into `redundant` with the classes found. A service
    // that requires nothing passes.
    for (const ServiceName& required : service.RequiredServices) {
        std::string matches;
        size_t count = 0;
        for (const auto& other : services)
            if (other->Matches(required.type)) {
                ++count;
                matches += "'" + other->ServiceType->fullName + "', ";
            }
        // The separator goes before every name but the first: A and B give 'A', 'B'.
        if (count == 0) missing += (missing.empty() ? "'" : ", '") + required.name + "'";
        if (count > 1) redundant += "\n'" + required.name + "': " + matches;
    }
    if (missing.empty() && redundant.empty()) return true;

    Log::Error([&] {
        std::string text = "Cannot Initialize Core. Services required by '" + service.ServiceType->fullName +
                           "' are not set up correctly.";
        if (!missing.empty()) text += "\nMissing required services: " + missing + ".";
        if (!redundant.empty()) text += "\nRedundant implementations found of required service types:" + redundant;
        return text +
               "\nCheck Service Facade Config Node, install missing services or remove redundant "
               "implementations of services.";
    });
    return false;
}

}  // namespace Quorvane::Initialization
