#pragma once
#include <string>

#include "engine/core/Event.h"
#include "sdk/foundation/core/IAsyncCoreService.h"

/// Services that the facade has places for and nobody implements yet. The configuration can name an implementation.
namespace Quorvane {

/// The current date and time.
class IDateTimeProviderService : public ICoreService {};

namespace Data {
/// Saved data and profiles.
class IDataService : public ICoreService {};
}  // namespace Data

namespace States {
/// The states of the application and the way between them.
class IStateService : public ICoreService {};
}  // namespace States

namespace UI {
/// Windows.
class IUIService : public ICoreService {};
}  // namespace UI

namespace Audio {
/// Sounds by type and tag.
class IAudioService : public ICoreService {};
}  // namespace Audio

namespace Advertisements {
/// The older front of the advertisements.
class IAdvertsService : public ICoreService {};
}  // namespace Advertisements

namespace Plugins {
/// Native plug-ins and the parameters that their maker sets from afar.
class IPluginsService : public IAsyncCoreService {
public:
    virtual std::string GetRemoteParameter(const std::string& name, const std::string& defaultValue) const = 0;
    virtual void LogEvent(const std::string& name) = 0;
};
}  // namespace Plugins

}  // namespace Quorvane
