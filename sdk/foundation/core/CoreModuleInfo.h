#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Static.h"

namespace Quorvane::ModuleInfo {

namespace Data {

/// One module of the SDK as its installer has listed it.
struct CoreModuleData {
    std::string id, version, displayName;
    std::string subscriptionStream;  ///< "public", "alpha" or another one

    const std::string& Stream() const { return subscriptionStream; }
    bool IsPublicStream() const { return subscriptionStream == "public"; }
    bool IsCustomStream() const { return !IsPublicStream() && subscriptionStream != "alpha"; }
    /// Two to four numbers: "1.2.3" of "1.2.3/45"; "0.0.0" when it can't be read.
    std::string Version() const;
};

}  // namespace Data

/// The modules in this build, read once from the package.
class CoreModuleInfo {
public:
    static constexpr const char* FileName = "CoreModuleVersions";
    static constexpr const char* ResourceLoadPath = "Core/CoreModuleVersions";

    /// By id. Throws std::invalid_argument for an id that is listed twice.
    static const engine::Map<std::string, Data::CoreModuleData>& Modules();
    static const engine::Map<std::string, std::string>& Versions();
    /// By display name.
    static std::vector<Data::CoreModuleData> ModulesSorted();
    static bool HasKey(const std::string& moduleId) { return Versions().Contains(moduleId); }

private:
    static inline engine::Static<std::optional<engine::Map<std::string, Data::CoreModuleData>>> modules;
    static inline engine::Static<std::optional<engine::Map<std::string, std::string>>> versions;
};

}  // namespace Quorvane::ModuleInfo
