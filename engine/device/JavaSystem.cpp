// The platform's own classes, as far as the program asks them.
#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaClass.h"
#include "engine/device/OnDisplay.h"

namespace engine {
namespace {

/// The answer is another object of the phone.
JavaAnswer Giving(const char* className) {
    // Each call makes a new object, so fields set on one result are not seen on the next. The
    // class name is kept as a pointer and has to outlive the table, as literals and constants do.
    return [className](const JavaCall&) { return NewJavaObject(className); };
}

// This is where the program enters the platform. The screen's density, for instance, is reached
// through getWindowManager(), getDefaultDisplay() and then getMetrics(object), each step served by
// a class below. runOnUiThread treats its argument as a listener and calls its "run" as an answer.
const JavaClass activity(Java::HostActivity,
                         {{"static currentActivity", Giving(Java::HostActivity)},
                          {"getPackageName()", [](const JavaCall&) { return Device::facts.packageId; }},
                          {"getIntentExtras()"},
                          {"startActivity(object)"},
                          {"runOnUiThread(listener)", [](const JavaCall& call) { call.Answer("run"); }},
                          {"getPackageManager()", Giving("android.content.pm.PackageManager")},
                          {"getWindowManager()", Giving("android.view.WindowManager")}});

const JavaClass packages("android.content.pm.PackageManager",
                         {{"getLaunchIntentForPackage(text)", [](const JavaCall& call) {
                               // A null name is read as an empty one, so it goes through the same
                               // lookup as others. An app that is not installed gives null, as on
                               // Android, and callers use that to find out whether it is there.
                               const std::string id = call[0].AsText().value_or("");
                               return Device::facts.installedApps.contains(id)
                                          ? JavaValue(NewJavaObject("android.content.Intent", id))
                                          : JavaValue();
                           }}});

const JavaClass windows("android.view.WindowManager", {{"getDefaultDisplay()", Giving("android.view.Display")}});
const JavaClass display("android.view.Display", {{"getMetrics(object)", [](const JavaCall& call) {
                                                      // The result goes into the object the caller passed,
                                                      // not into a return value. The reference stays valid
                                                      // after the temporary JavaRef is gone because the
                                                      // caller's argument still holds the same object. A
                                                      // null argument has no object to fill, so callers
                                                      // must pass a real one.
                                                      auto& fields = call[0].AsRef().Object()->fields;
                                                      fields["xdpi"] = fields["ydpi"] = Device::facts.dpi;
                                                  }}});

const JavaClass locale("java.util.Locale", {{"static getDefault()", OwnJavaClass},
                                            {"getLanguage()",
                                             [](const JavaCall&) {
                                                 // The text is cut at the first separator: "de-DE"
                                                 // and "de_DE" both give "de". Without a separator
                                                 // the search returns npos and substr keeps the whole
                                                 // name.
                                                 const std::string& name = Device::facts.locale;
                                                 return name.substr(0, name.find_first_of("-_"));
                                             }},
                                            {"getCountry()", [](const JavaCall&) { return Device::Region(); }}});

// Shows the text that makeText stored as the object's value. The length asked for in makeText is
// ignored in favour of a fixed two seconds.
void ShowToast(const JavaCall& call) {
    constexpr double seconds = 2;
    const uint64_t shown = OnDisplay::Add(
        {.kind = OnDisplay::Kind::Toast, .text = call.self.Object()->value.AsText().value_or(""), .seconds = seconds});
    // The number is captured by value. If a restart has cleared the display by then, Remove finds
    // nothing and returns false, and since numbers are not reused it cannot hit a newer toast.
    RunLater(seconds, [shown] { OnDisplay::Remove(shown); });
}
// The toast object wraps its text, which is what show() reads later. The first argument, the
// context, is not used.
const JavaClass toast("android.widget.Toast",
                      {{"static makeText(object, text, int)",
                        [](const JavaCall& call) { return NewJavaObject("android.widget.Toast", call[1].AsText()); }},
                       {"show()", ShowToast}});

// The way of an exception that nobody caught.
const JavaClass looper("android.os.Looper",
                       {{"static getMainLooper()", OwnJavaClass}, {"getThread()", Giving("java.lang.Thread")}});
// The middle of a chain: the main looper gives the thread, the thread gives its handler, and the
// handler's uncaughtException ends the run.
const JavaClass thread("java.lang.Thread",
                       {{"getUncaughtExceptionHandler()", Giving("java.lang.Thread$UncaughtExceptionHandler")}});
const JavaClass uncaught("java.lang.Thread$UncaughtExceptionHandler",
                         {{"uncaughtException(object, object)", [](const JavaCall& call) {
                               // The second argument is the exception, the first one the thread.
                               // AsText reads through an object that wraps a text and throws for
                               // one that holds none.
                               Log::Error("Uncaught exception: " + call[1].AsText().value_or(""));
                               // With a window the program dies as it would on a phone. Without
                               // one the error is logged and the run goes on.
                               if (OnDisplay::isDrawn) std::abort();
                           }}});

}  // namespace
}  // namespace engine
