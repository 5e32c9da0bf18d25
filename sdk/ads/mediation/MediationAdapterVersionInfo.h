#pragma once
#include <string>
#include <vector>

namespace Quorvane::Advertisements::Mediation {

/// A network that the mediation of this build can ask.
struct MediationAdapterVersionInfo {
    static constexpr const char* ResourcePath = "Core/MediationAdapterVersions";

    std::string name, version;

    /// From the package; empty without that list.
    static std::vector<MediationAdapterVersionInfo> AdapterList();
};

}  // namespace Quorvane::Advertisements::Mediation
