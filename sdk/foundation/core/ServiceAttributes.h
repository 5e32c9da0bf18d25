#pragma once
#include <initializer_list>
#include <string>
#include <vector>

/// What a service tells the facade, as marks of its description. Only the marks of a class itself count, not those of
/// its bases.
namespace Quorvane {

/// Full type names of services that must be there, exactly once each, and start first. An empty list says that the
/// service needs nothing; without this mark it starts after every configurable service.
struct RequiredServicesAttribute {
    std::vector<std::string> RequiredServicesTypeNames;

    RequiredServicesAttribute() = default;
    RequiredServicesAttribute(std::initializer_list<std::string> names) : RequiredServicesTypeNames(names) {}
};

/// Full type names of services that start first when they are there.
struct InitializeAfterServicesAttribute {
    std::vector<std::string> ServicesTypeNames;

    InitializeAfterServicesAttribute() = default;
    InitializeAfterServicesAttribute(std::initializer_list<std::string> names) : ServicesTypeNames(names) {}
};

/// Of a service interface: the configuration chooses its implementation.
struct ServiceTypeKeyAttribute {
    std::string TypeKey;      ///< path in the configuration
    std::string DefaultType;  ///< full name, may be empty
};

/// Of a type name that is only kept for older code.
struct ObsoleteAttribute {};

/// Older names of the first two; read where the newer mark is missing.
struct RequiredModulesAttribute {
    std::vector<std::string> RequiredModulesTypeNames;
};
struct InitializeAfterModulesAttribute {
    std::vector<std::string> ModulesTypeNames;
};

namespace Initialization {

/// Of a service interface: its implementations are looked up and ordered by it.
struct ServiceIdentifyingTypeAttribute {};

/// Of the identifying interface or the service class.
struct ServiceInitializationConfigurationAttribute {
    bool FailCoreInitializationOnServiceInitializationFail = false;
};

}  // namespace Initialization
}  // namespace Quorvane
