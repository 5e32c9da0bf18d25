/*
 * Builds a Java exception and hands it straight to the uncaught-exception handler of the main
 * looper's thread, so nothing is thrown through the native frames here.
 */
#include "sdk/tester_menu/panels/TestCrash.h"

#include "engine/device/Java.h"

using namespace engine;

namespace Quorvane::TesterGUI {

void RaiseTestCrash() {
    const JavaRef message = Java::New("java.lang.String", "This is a test crash, ignore.");
    const JavaRef exception = Java::New("java.lang.Exception", message);
    const JavaRef thread = Java::Class("android.os.Looper").Call("getMainLooper").Call("getThread").AsRef();
    thread.Call("getUncaughtExceptionHandler").Call("uncaughtException", thread, exception);
}

}  // namespace Quorvane::TesterGUI
