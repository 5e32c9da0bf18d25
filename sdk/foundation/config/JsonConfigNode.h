#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Types.h"
#include "sdk/foundation/config/IExternalUpdateNotifier.h"

namespace Quorvane::Config {

/// Settings whose group is named after the class itself.
class JsonConfigNode : public IExternalUpdateController, public IExternalUpdateNotifier {
public:
    engine::Event<> UpdatedExternally;  ///< a patch changed this node

    virtual ~JsonConfigNode() = default;

    /// As stored texts name the class.
    static std::string GetTypeName(const engine::Type& type);
    static std::string GetConfigKey(const std::string& typeName) { return typeName; }
    static std::string GetConfigKey(const engine::Type& type) { return GetTypeName(type); }
    template <class T>
    static std::string GetConfigKey() {
        return GetConfigKey(engine::Types::Of<T>());
    }

    bool WantsExternalUpdates() const override { return true; }
    /// Runs before `UpdatedExternally`.
    virtual void OnContentExternallyUpdated() {}

    void NotifyUpdatedExternally() override;
};

}  // namespace Quorvane::Config
