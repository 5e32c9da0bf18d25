/*
 * Adds one button that ends the app on purpose; the log line comes first, so that it is written
 * before the app goes down.
 */
#include "sdk/tester_menu/service_panels/FirebaseCrashlyticsFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/panels/TestCrash.h"

namespace Quorvane::Firebase {

void FirebaseCrashlyticsFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    factory.AddButton("Crash", [] {
        Log::Info("FirebaseCrashlyticsFoldout :: CrashTest");
        TesterGUI::RaiseTestCrash();
    });
}

DESCRIBE(FirebaseCrashlyticsFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Firebase
