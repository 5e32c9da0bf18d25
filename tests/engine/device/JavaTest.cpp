/*
 * Calls simulated Java classes by name, as game code would, and checks the answers that reach
 * listeners, the values handed over and the errors raised. A service is asked first and answers
 * after frames have run, so the tests advance time before they look. Scripts can replace an
 * answer, and the journal and display show the effects that return no value.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/core/Threads.h"
#include "engine/device/Device.h"
#include "engine/device/Java.h"
#include "engine/device/JavaRemoteValues.h"
#include "engine/device/OnDisplay.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::HasSubstr;

namespace {

/// Notes what a listener hears, with the thread it hears it on.
struct Ear {
    std::vector<std::string> heard;
    JavaListener listener{"test.Listener"};

    // The handlers keep this object and the name pointers, so an Ear must stay where it was built
    // and the names must outlive it.
    explicit Ear(std::initializer_list<const char*> methods) {
        for (const char* method : methods)
            listener.On(method, [this, method](const JavaArguments& values) {
                // One line per call, such as OnReviewFlowFinished[]; the suffix appears only on
                // the main thread, so an expected text without it checks the thread as well.
                heard.push_back(method + JavaValue(values).CallText() + (IsMainThread() ? " on main" : ""));
            });
    }
};

}  // namespace

TEST(Java, EveryServiceAnswersLaterOffTheMainThread) {
    struct Case {
        const char* name;
        // A plain function pointer, so the lambdas in the table can capture nothing and get the
        // listener as an argument.
        void (*ask)(const JavaListener&);
        const char* answer;
    };
    const Case cases[] = {
        {"AdvertisingIdInfoReceived",
         [](auto& l) { Java::Class("com.quorvane.gaid.GoogleAdvertisingId").Call("fetchAdvertisingIdInfo", l); },
         R"([false, "00000000-0000-0000-0000-000000000001", ""])"},
        {"GetLocalizationSucceeded",
         [](auto& l) {
             Java::Class("com.quorvane.privacy.usercentrics.CoreUsercentrics")
                 .Call("getInstance")
                 .Call("checkCountryAndRegion", l);
         },
         R"(["DE", "DEBY"])"},
        {"UserAgeRangeCallback",
         [](auto& l) { Java::Class("com.halvorn.useragerange.UserAgeRangeManager").Call("getAgeSignal", 16, l); },
         R"(["Granted", ""])"},
        {"OnSDKInitializeSucceeded",
         [](auto& l) { Java::Class("com.halvorn.tiktokappevents.TikTokSdkManager").Call("initializeSdk", l); }, "[]"},
        {"AppInstanceIdReceived",
         [](auto& l) {
             const auto analytics = Java::Class("com.halvorn.sdk.firebase.core.Analytics").Call("getInstance");
             // The listener is set before the request, which does not carry it. The messaging case
             // below does the same with its proxy.
             analytics.Call("setEngineProxyListener", l);
             analytics.Call("getAppInstanceId");
         },
         R"(["demo-instance"])"},
        {"TokenFetchSucceeded",
         [](auto& l) {
             const auto messaging = Java::Class("com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService");
             messaging.Call("setProxy", l);
             messaging.Call("fetchToken");
         },
         R"(["demo-token"])"},
        {"OnReviewFlowFinished",
         [](auto& l) { Java::Class("com.halvorn.rateme.RateMe").Call("requestAndLaunchReviewFlow", l); }, "[]"},
        {"OnPermissionGranted",
         [](auto& l) {
             Java::New("com.halvorn.nativepermissions.PermissionRequester")
                 .Call("requestAllPermissions", "com.demo", l);
         },
         R"(["android.permission.POST_NOTIFICATIONS"])"},
        {"run", [](auto& l) { Java::Class(Java::HostActivity).Field("currentActivity").Call("runOnUiThread", l); },
         "[]"},
    };
    for (const Case& one : cases) {
        Ear ear{one.name};
        one.ask(ear.listener);
        // One frame is too early for an answer and 0.1 s is enough. ElementsAre then also rules
        // out a second answer.
        RunFrames(1);
        EXPECT_THAT(ear.heard, testing::IsEmpty()) << one.name;
        RunFor(0.1);
        EXPECT_THAT(ear.heard, testing::ElementsAre(std::string(one.name) + one.answer));
    }
}

TEST(Java, ConsentIsGrantedForEveryServiceThatCodeAsksAbout) {
    Ear ear{"ResponseReceived"};
    Java::Class("com.quorvane.privacy.usercentrics.CoreUsercentrics")
        .Call("getInstance")
        .Call("showFirstLayerIfNeeded", ear.listener, true, 4, false);
    RunFor(0.1);
    ASSERT_EQ(ear.heard.size(), 1u);
    // Looks for each entry on its own, so the order and further content of the answer are left
    // open.
    for (const char* id : {"42vRvlulK96R-F", "GqhZxB-iiydzEk", "Z0TcXjY0P", "ocv9HNX_g", "4ejreT286", "r7rvuoyDz"})
        EXPECT_THAT(ear.heard[0], HasSubstr("{\"templateId\":\"" + std::string(id) + "\",\"status\":true}"));
}

TEST(Java, RemoteValuesAreReadAsThePhoneHandsThemOver) {
    const auto wrapper =
        Java::Class("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper").Call("getInstance");
    // Declared before the listener and so destroyed after it, because the handlers write into it.
    std::vector<std::string> heard;
    JavaListener listener("com.quorvane.firebase.remoteconfig.engineproxy.JavaNativeProxy");
    const auto read = [&heard](JavaRef data) {
        const JavaValue entries = data.Call("getChangedEntries"), removed = data.Call("getRemovedEntries");
        for (int i = 0; i < entries.Call("size").AsInt(); ++i) {
            const JavaValue entry = entries.Call("get", i);
            heard.push_back(*entry.Field("key").AsText() + "=" + *entry.Field("value").AsText());
        }
        // A null list means that nothing was removed; it is not the same as an empty one, so it
        // gets its own text.
        heard.push_back(removed.IsNull() ? "none removed" : "removed " + removed.CallText());
    };
    // Both events carry the same kind of data, so one function reads them.
    listener.On("FetchSucceeded", read).On("UpdateValues", read);
    wrapper.Call("setEngineProxyListener", listener);
    wrapper.Call("initialize", int64_t(3600));
    wrapper.Call("fetch");
    RunFor(0.1);
    // One line is the note about removed entries, so at least one entry must have come before it.
    ASSERT_GE(heard.size(), 2u) << "an empty answer counts as a failed fetch";
    EXPECT_EQ(heard.back(), "none removed");

    heard.clear();
    // Reaches the listener that was registered with the wrapper and sends it an update without a
    // fetch, with one changed and one removed key.
    Java::Listener("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper")
        ->Call("UpdateValues", RemoteValues({{"a", "1"}}, true, std::vector<std::string>{"b"}));
    RunFrames(1);
    EXPECT_THAT(heard, testing::ElementsAre("a=1", "removed [\"b\"]"));
}

TEST(Java, ACallThatFailsLeavesNoReferenceBehind) {
    Java::Script("test.Store", "open", [](const JavaCall&) { throw std::runtime_error("no store"); });
    // Counted after the script is in place, so the difference shows only what the failing call
    // leaves behind.
    const int before = Java::LiveRefs();
    const auto fail = [] {
        // Still held when the call throws; leaving the function by the exception must release it.
        const JavaRef bundle = Java::New("android.os.Bundle");
        Java::Class("test.Store").Call("open", bundle);
    };
    EXPECT_THROW(fail(), std::runtime_error);
    EXPECT_EQ(Java::LiveRefs(), before);
}

TEST(Java, AScriptedAnswerHoldsForTheNextProcessToo) {
    constexpr const char* manager = "com.halvorn.useragerange.UserAgeRangeManager";
    Java::Script(manager, "getAgeSignal",
                 [](const JavaCall& call) { call.Answer("UserAgeRangeCallback", "Declined", ""); });
    // The script belongs to the phone and not to the process. Without it the same question is
    // answered with "Granted".
    World::Restart();
    Ear ear{"UserAgeRangeCallback"};
    Java::Class(manager).Call("getAgeSignal", 16, ear.listener);
    RunFor(0.1);
    EXPECT_THAT(ear.heard, testing::ElementsAre(R"(UserAgeRangeCallback["Declined", ""])"));
}

TEST(Java, WhatThePhoneDoesNotHaveIsAnError) {
    const JavaRef analytics = Java::Class("com.halvorn.sdk.firebase.core.Analytics");
    EXPECT_THROW(Java::Class("com.demo.Nothing"), JavaError);
    EXPECT_THROW(analytics.Call("logEvents", "a"), JavaError);
    // The method exists, but its arguments must fit one of its forms.
    EXPECT_THROW(analytics.Call("logEvent", 3), JavaError) << "no form takes a number";
    EXPECT_THROW(analytics.Call("getAppInstanceId"), JavaError) << "belongs to the object, not the class";
    // An empty reference has no object to call, and this is reported as an error too.
    EXPECT_THROW(JavaRef().Call("run"), JavaError);
    // 2 to the power of 40 does not fit an int, and it is refused instead of cut off.
    EXPECT_THROW(JavaValue(int64_t(1) << 40).AsInt(), JavaError);
    // A class that was there before can be taken away, as on a phone without that service.
    Java::Remove("com.halvorn.rateme.RateMe");
    EXPECT_THROW(Java::Class("com.halvorn.rateme.RateMe"), JavaError);
}

TEST(Java, AListenerHearsTheNextCallAfterAFailure) {
    int heard = 0;
    JavaListener listener("test.Listener");
    listener.On("Tick", [&heard](int number) {
        // Added before the throw, so failing calls count too: 1 + 2 = 3. "Tock" has no handler and
        // "text" is no number, so neither changes the sum.
        heard += number;
        throw std::runtime_error("listener failed");
    });
    const uint64_t mark = Journal::Mark();
    listener.Call("Tick", 1);
    listener.Call("Tock", 1);
    listener.Call("Tick", "text");
    listener.Call("Tick", 2);
    // The calls are only queued so far; the next frame delivers them.
    EXPECT_EQ(heard, 0);
    RunFrames(1);
    EXPECT_EQ(heard, 3);
    EXPECT_TRUE(Journal::Has("listener failed", mark));
    EXPECT_TRUE(Journal::Has("Tock", mark));
}

TEST(Java, DataObjectsKeepWhatIsPutIntoThem) {
    const JavaRef bundle = Java::New("android.os.Bundle");
    bundle.Call("putString", "google.message_id", "m1");
    bundle.Call("putInt", "level", 7);
    // A null is kept as an entry: its key is listed and counted in the size.
    bundle.Call("putString", "nothing", nullptr);
    std::string read;
    const JavaArguments keys = bundle.Call("keySet").Call("toArray").AsList();
    for (int i = 0; i < bundle.Call("size").AsInt(); ++i) {
        const std::string key = *keys[size_t(i)].AsText();
        const JavaValue value = bundle.Call("get", key);
        // The null check comes first, because a call on a null value throws.
        read += key + "=" + (value.IsNull() ? "" : *value.Call("toString").AsText()) + ";";
    }
    EXPECT_EQ(read, "google.message_id=m1;level=7;nothing=;");

    const uint64_t mark = Journal::Mark();
    Java::Class("com.halvorn.sdk.firebase.core.Analytics").Call("logEvent", "level_end", bundle);
    // The journal writes the bundle with its contents, so texts stand in quotes while numbers and
    // null do not.
    EXPECT_TRUE(
        Journal::Has(R"(Analytics.logEvent("level_end", {google.message_id="m1", level=7, nothing=null}))", mark));
}

TEST(Java, ThePlatformTellsTheFactsOfThePhone) {
    // The Java classes below answer from these facts, so they are set before the questions.
    Device::facts.locale = "pl-PL";
    Device::facts.installedApps = {"com.demo.other"};
    const JavaValue locale = Java::Class("java.util.Locale").Call("getDefault");
    EXPECT_EQ(locale.Call("getLanguage").AsText(), "pl");
    EXPECT_EQ(locale.Call("getCountry").AsText(), "PL");

    const JavaValue activity = Java::Class(Java::HostActivity).Field("currentActivity");
    const JavaValue packages = activity.Call("getPackageManager");
    EXPECT_FALSE(packages.Call("getLaunchIntentForPackage", "com.demo.other").IsNull());
    // An app that is not installed gives null, not an error.
    EXPECT_TRUE(packages.Call("getLaunchIntentForPackage", "com.demo.third").IsNull());
    const JavaRef metrics = Java::New("android.util.DisplayMetrics");
    // The result comes back through the argument: getMetrics fills the object that was passed in.
    activity.Call("getWindowManager").Call("getDefaultDisplay").Call("getMetrics", metrics);
    EXPECT_EQ(metrics.Field("xdpi").AsFloat(), Device::facts.dpi);

    Java::Class("android.widget.Toast").Call("makeText", activity, "Press again to leave", 0).Call("show");
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    EXPECT_EQ(OnDisplay::Items()[0].text, "Press again to leave");
    // The message disappears by itself within this time, without a call to close it.
    RunFor(2.1);
    EXPECT_TRUE(OnDisplay::Items().empty());
}

TEST(Java, TheChoicesOfConsentStayInAWindowUntilTheyAreClosed) {
    Ear ear({"ResponseReceived"});
    const auto ask = [&] {
        Java::Class("com.quorvane.privacy.usercentrics.CoreUsercentrics")
            .Call("getInstance")
            .Call("showSecondLayer", ear.listener, true);
        RunFrames(10);
        // The total so far, so a second 1 means that the new question is still unanswered.
        return ear.heard.size();
    };
    EXPECT_EQ(ask(), 1u) << "without a window nobody could close them";
    // From here on someone could close the window, so the answer waits for that. The flag goes
    // back before the first ASSERT, which could leave the test early.
    OnDisplay::isDrawn = true;
    EXPECT_EQ(ask(), 1u);
    OnDisplay::isDrawn = false;
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    // Closing gives the awaited answer, the second in all, and takes the window off the display.
    OnDisplay::Items()[0].close();
    RunFrames(10);
    EXPECT_EQ(ear.heard.size(), 2u);
    EXPECT_TRUE(OnDisplay::Items().empty());
}

TEST(Java, AnUncaughtExceptionReachesTheLog) {
    const uint64_t mark = Journal::Mark();
    const JavaRef exception = Java::New("java.lang.Exception", Java::New("java.lang.String", "This is a test crash"));
    const JavaValue thread = Java::Class("android.os.Looper").Call("getMainLooper").Call("getThread");
    // The handler is called directly, so nothing is thrown here and the test can go on to read the
    // message in the journal.
    thread.Call("getUncaughtExceptionHandler").Call("uncaughtException", thread, exception);
    EXPECT_TRUE(Journal::Has("error: Uncaught exception: This is a test crash", mark));
}
