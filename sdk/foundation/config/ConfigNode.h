#pragma once
#include <string>

#include "engine/core/Event.h"
#include "sdk/foundation/config/IDeserializationCallback.h"
#include "sdk/foundation/config/IExternalUpdateNotifier.h"

namespace Quorvane::Config {

/// Mark of a field that the export of settings leaves out and that remote patches do not reach.
struct DontSerializeToConfig {};

/// The settings of one service: the fields of a class that derives this one mirror a group of the configuration.
/// Constructor values hold wherever the configuration says nothing.
class ConfigNode : public IDeserializationCallback, public IExternalUpdateController, public IExternalUpdateNotifier {
public:
    bool useThisConfig = true;
    bool isUpToDateWithConfig = true;

    engine::Event<> UpdatedExternally;  ///< a patch changed this node
    engine::Event<> ContainerUpdated;   ///< never raised; older code subscribes to it

    virtual ~ConfigNode() = default;

    /// The group's key.
    virtual std::string Key() const = 0;
    virtual bool SupportsCache() const { return true; }
    virtual bool SupportsGoogleSheets() const { return false; }

    virtual void OnWillSerialize() {}
    void OnDeserialization() override {}
    virtual bool IsValid() const { return true; }
    virtual bool Validate() { return false; }
    virtual void OnOwnerContainerUpdated() {}
    /// Runs before `UpdatedExternally`.
    virtual void OnContentExternallyUpdated() {}
    bool WantsExternalUpdates() const override { return true; }

    void NotifyUpdatedExternally() override;
};

}  // namespace Quorvane::Config
