/*
 * Offers buttons that delete stored data, crash or quit the app, or restart Core. All but the
 * restart go through a confirmation.
 */
#include "sdk/tester_menu/panels/CleanupFoldout.h"

#include "engine/core/Describe.h"
#include "engine/core/Loop.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/panels/TestCrash.h"

using namespace engine;

namespace Quorvane::TesterGUI {

static void RestartCore() {
    engine::Log::Info("Re-initializing Core");
    // Initialize is passed as the callback, not called on the next line, because the shutdown may
    // still be running when Deinitialize returns.
    Core::Deinitialize([] { Core::Initialize(); });
}

void CleanupFoldout::FillContent(IElementFactory& factory) {
    const std::string folder = Paths::Persistent();
    factory.AddLabel(folder);
    factory.AddConfirmation("Clear Persistent Data Path", [&factory, folder] {
        factory.LogResult("Deleting folder with all its content: " + folder);
        Files::DeleteFolder(folder);
    });
    factory.AddConfirmation("Clear Settings Store", [&factory] {
        SettingsStore::DeleteAll();
        factory.LogResult("Deleted all keys of the settings store");
    });
    factory.AddConfirmation("CrashTest", [&factory] {
        // Logged first, since a crash would keep later lines from running.
        factory.LogResult("Starting crash test (Android only)");
        RaiseTestCrash();
    });
    factory.AddConfirmation("Quit", Loop::Quit);
    factory.AddButton("Core Reinit", RestartCore);
}

DESCRIBE(CleanupFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI
