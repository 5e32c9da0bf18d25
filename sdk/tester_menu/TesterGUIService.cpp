#include "sdk/tester_menu/TesterGUIService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::TesterGUI {

DESCRIBE(ITesterGUIService, ICoreService) { IS_INTERFACE; }
DESCRIBE(TesterGUIService, ITesterGUIService) {
    MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentService"});
}

namespace FpsCounter {
DESCRIBE(FpsCounterService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.TesterGUI.TesterGUIService", "Quorvane.Engine.IHostComponentService"});
}
}  // namespace FpsCounter

namespace Launcher {
DESCRIBE(TesterGUILauncherService, ICoreService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Engine.IHostComponentService",
                                          "Quorvane.TesterGUI.ITesterGUIService"});
}
}  // namespace Launcher

}  // namespace Quorvane::TesterGUI
