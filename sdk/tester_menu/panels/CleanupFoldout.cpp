#include "sdk/tester_menu/panels/CleanupFoldout.h"

#include "engine/core/Describe.h"
#include "engine/core/Loop.h"
#include "engine/device/Java.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;

namespace Quorvane::TesterGUI {

/// As if the phone's main thread had failed: the app ends and crash reporting hears of it.
static void RaiseTestCrash() {
    const JavaRef message = Java::New("java.lang.String", "This is a test crash, ignore.");
    const JavaRef exception = Java::New("java.lang.Exception", message);
    const JavaRef thread = Java::Class("android.os.Looper").Call("getMainLooper").Call("getThread").AsRef();
    thread.Call("getUncaughtExceptionHandler").Call("uncaughtException", thread, exception);
}

static void RestartCore() {
    engine::Log::Info("Re-initializing Core");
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
        factory.LogResult("Starting crash test (Android only)");
        RaiseTestCrash();
    });
    factory.AddConfirmation("Quit", Loop::Quit);
    factory.AddButton("Core Reinit", RestartCore);
}

DESCRIBE(CleanupFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI
