#include "sdk/foundation/core/ActivityService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane {

void ActivityService::Enter(bool, Callback callback) {
    Log::Info("Activity Enter");
    entered.Raise();
    if (entered.Value() > 1) {
        Log::InfoFormat("Activity was already entered. Raising entered state to '{0}'", entered.Value());
    } else {
        Log::Info("Activity cannot show ActivityWindow. Reporting successful show anyways.");
        Log::InfoFormat("Activity finish entering with result '{0}'", true);
    }
    if (callback) callback(true);
}

void ActivityService::Exit(bool, Callback callback) {
    Log::Info("Activity Exit");
    if (callback) exitCallback.Subscribe(std::move(callback));
    try {
        entered.Release();
    } catch (const std::logic_error& error) {
        CallExitCallback(false);
        return Log::ErrorFormat("Trying to exit Activity when it was not entered.\n {0}", error.what());
    }
    if (entered.IsLocked())
        return Log::InfoFormat("Activity entered state released. Current entered state is '{0}'", entered.Value());
    Log::Info("Activity cannot hide ActivityWindow. Reporting successful hide anyways.");
    Log::InfoFormat("Hide Activity Window Success. Leaving ActivityState '{0}'", "");
    CallExitCallback(true);
}

void ActivityService::CallExitCallback(bool result) {
    Log::InfoFormat("Activity call exit callback with result '{0}'", result);
    const engine::Event<bool> waiting = exitCallback;
    exitCallback.Clear();
    waiting.Raise(result);
}

DESCRIBE(ActivityConfig, Config::ConfigNode) {
    FIELDS(activityStateKey);
}
DESCRIBE(IActivityService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/activityModuleType", "Quorvane.ActivityService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(ActivityService, IActivityService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService",
                                          "Quorvane.States.IStateService", "Quorvane.UI.IUIService"});
}

}  // namespace Quorvane
