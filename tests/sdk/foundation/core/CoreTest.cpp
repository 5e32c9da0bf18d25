/*
 * Runs the whole SDK through starts, stops and restarts under different configurations, and judges
 * it by events, callbacks, service lookups and log lines. A test first provides the configuration
 * resource and then triggers a start, either explicitly or by a first use such as IsInitialized.
 * The order is essential, because that first use already reads the configuration. Cases that share
 * one test reset the world in between, and the Trial services supply failures and delays on
 * demand.
 */
#include "sdk/foundation/core/Core.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestServices.h"
#include "engine/core/Journal.h"
#include "engine/core/Loop.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/HostComponentService.h"
#include "sdk/foundation/core/IActivityService.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::HasSubstr;

namespace {

/// Settings of an app; `changes` go into the group of the services facade.
void Configure(const std::string& changes = "") {
    // The text passed in is pasted between the braces of the group, so it must be a list of JSON
    // members without outer braces. An empty text leaves an empty group.
    Resources::Provide("Core/config.json", R"({"servicesFacade":{)" + changes + R"(},
        "logger":{"releaseBuildFilterSettings":{"typeFilter":7,"autogenerateCategories":false}}})");
}
// Yields one complete servicesConfig member, to be joined to others with a comma. Since it writes
// the whole group, a case that needs two services has to spell the group out itself.
std::string Service(const char* key, const char* type) {
    return std::string(R"("servicesConfig":{")") + key + R"(":")" + type + R"("})";
}

/// The quoted names of all log lines that begin so.
std::vector<std::string> Named(const std::string& beginning, uint64_t mark = 0) {
    std::vector<std::string> names;
    for (const auto& entry : Journal::Since(mark, {Journal::Kind::Log})) {
        // The search is case-sensitive, so "Initialize service of type" does not also match lines
        // about "Deinitialize". The offset of two below skips the blank and the opening quote,
        // leaving the name up to the next quote.
        const size_t at = entry.text.find(beginning + " '");
        if (at == std::string::npos) continue;
        const std::string rest = entry.text.substr(at + beginning.size() + 2);
        names.push_back(rest.substr(0, rest.find('\'')));
    }
    return names;
}

/// How the next start of the SDK ends.
struct Ending {
    std::vector<std::string> heard;
    std::string log;
};
// Meant for starts that finish within the call: the callbacks write into a local variable, and
// what they heard is returned at once. The log is read from the beginning, so it also contains
// lines from earlier starts.
Ending Start() {
    Ending ending;
    Core::InitializationSucceeded.Subscribe([&] { ending.heard.push_back("succeeded"); });
    Core::InitializationFailed.Subscribe([&] { ending.heard.push_back("failed"); });
    Core::Initialize([&](bool succeeded) { ending.heard.push_back(succeeded ? "true" : "false"); });
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Log})) ending.log += entry.text + "\n";
    // Drops the subscribers that refer to the local ending. Otherwise the next start would call
    // them after that variable is gone.
    Core::InitializationSucceeded.Clear();
    Core::InitializationFailed.Clear();
    return ending;
}

// Without this setting, merely asking whether the SDK is initialized would start it.
constexpr const char* byHand = R"("initializeCoreAutomatically":false)";

}  // namespace

TEST(Core, StartsAllServicesInOrderStopsThemInReverseAndStartsAgain) {
    const std::vector<std::string> order = {
        "Quorvane.FilteredLoggerConfigurator.LoggerConfiguratorService",
        "Quorvane.ActivityService",
        "Quorvane.Engine.HostComponentService",
        "Quorvane.Localization.LocalizationService",
        "Quorvane.Input.InputService",
        "Quorvane.Assets.AssetsService",
        "MultiProject.MultiProjectService",
        "Quorvane.Privacy.ConsentService",
        "Quorvane.Metadata.ApplicationMetadataService",
        "Quorvane.AdvertisingId.Android.AndroidAdvertisingIdService",
        "Quorvane.CrossPromo.CrossPromoService",
        "Quorvane.TesterGUI.TesterGUIService",
        "Quorvane.TesterGUI.FpsCounter.FpsCounterService",
        "Quorvane.TesterGUI.Launcher.TesterGUILauncherService",
        "Quorvane.Firebase.FirebaseService",
        "Quorvane.Firebase.Android.AndroidFirebaseMessagingService",
        "Quorvane.Attribution.AppsFlyer.AppsFlyerService",
        "Quorvane.Facebook.FacebookService",
        "Quorvane.Firebase.FirebaseRemoteConfigService",
        "Quorvane.BusinessLogic.BusinessLogicService",
        "Quorvane.Advertisements.UserJourney.Mediation.Android.AndroidMediationUserJourneyService",
        "Quorvane.Advertisements.AdvertisementsService",
        "Quorvane.WebConfigurator.WebConfiguratorService",
        "Quorvane.WebConfigurator.Testing.UploadConfigDiffService",
        "Quorvane.TikTokAppEvents.Android.AndroidTikTokAppEventsService",
        "Quorvane.GoogleMobileAds.GoogleMobileAdsService",
        "Quorvane.Native.Permissions.Android.AndroidNativePermissionsService",
        "Quorvane.Firebase.Android.AndroidFirebaseCrashlyticsService",
        "Quorvane.GoogleMobileAdsNative.GoogleImmersiveInGameAdsService",
        "Quorvane.RateMe.Android.AndroidRateMeService"};
    // The real application configuration is used here, so the list above has to change whenever
    // services are added to it, removed or reordered.
    const Bytes config = Files::Read(PROJECT_SOURCES "/content/common/resources/Core/config.json");
    Resources::Provide("Core/config.json", std::string(ByteView(config).AsText()));
    ASSERT_TRUE(Core::IsInitialized()) << "the first use starts the SDK";
    EXPECT_EQ(Named("Initialize service of type"), order);
    EXPECT_EQ(Core::GetService<Quorvane::Engine::IHostComponentService>(), Core::HostComponent());

    bool isStopped = false;
    Core::Deinitialize([&] { isStopped = true; });
    EXPECT_TRUE(isStopped);
    EXPECT_EQ(Named("Deinitialize service of type"), std::vector(order.rbegin(), order.rend()));
    EXPECT_FALSE(Core::GetService<Quorvane::Engine::IHostComponentService>());
    EXPECT_FALSE(Core::HostComponent());

    // The mark hides the log lines of the first start, so the last check sees only the services
    // started again.
    const uint64_t mark = Journal::Mark();
    EXPECT_THAT(Start().heard, testing::ElementsAre("succeeded", "true"));
    EXPECT_EQ(Named("Initialize service of type", mark), order);
}

TEST(Core, EveryStartEndsWithAResultAnEventAndTheCallback) {
    const std::vector<std::string> good{"succeeded", "true"}, bad{"failed", "false"};
    // Each row gives settings, the expected event and callback in that order, and a fragment the
    // log must contain. A throwing clock does not stop the start, whereas a throwing audio service
    // does unless its type is listed as ignored. An unknown class name is only logged and the
    // start still succeeds, but a known class of the wrong kind makes it fail.
    const struct {
        const char* what;
        std::string settings;
        std::vector<std::string> ending;
        const char* log;
    } cases[] = {
        {"a service that may fail throws", Service("dateTimeServiceType", "Trial.ThrowingClock"), good, "no luck"},
        {"one that must not fail throws", Service("audioServiceType", "Trial.ThrowingAudio"), bad,
         "Service that failed to initialize is 'Trial.ThrowingAudio'"},
        {"its failure is ignored",
         Service("audioServiceType", "Trial.ThrowingAudio") +
             R"(,"ignoredInitializationFailureTypes":["Trial.ThrowingAudio"])",
         good, "no luck"},
        {"two services need each other",
         R"("servicesConfig":{"dataServiceType":"Trial.CircularData","stateServiceType":"Trial.CircularStates"})", bad,
         "Cyclic dependency found on item 'Trial.CircularStates - TypeConfigurableCoreServiceInitializer'"},
        {"a service needs others that are not there", Service("audioServiceType", "Trial.NeedyAudio"), bad,
         "required by 'Trial.NeedyAudio' are not set up correctly.\n"
         "Missing required services: 'Quorvane.UI.IUIService', 'Gone.Service'.\n"},
        {"the class named is another service", Service("audioServiceType", "Trial.Clock"), bad,
         "'Trial.Clock' is not an implementation of 'Quorvane.Audio.IAudioService'. Invalid 'Services Facade Config'."},
        {"nobody knows the class named", Service("audioServiceType", "Gone.Audio"), good,
         "The reflected type Gone.Audio was not found"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        World::StartAfresh();
        // The parentheses make a std::string first; byHand + "," alone would try to add two
        // pointers and not compile.
        Configure(byHand + ("," + one.settings));
        const Ending ending = Start();
        EXPECT_EQ(ending.heard, one.ending);
        EXPECT_THAT(ending.log, HasSubstr(one.log));
        EXPECT_FALSE(Core::IsInitializing());
        EXPECT_EQ(Core::IsInitialized(), one.ending == good);
    }
}

TEST(Core, ANewStartStopsWhatAFailedOneLeftRunning) {
    Configure(byHand + ("," + Service("audioServiceType", "Trial.ThrowingAudio")));
    Start();
    // The host component started before the audio service failed, and it is still running after
    // the failed start.
    const Ref first = Core::GetService<Quorvane::Engine::HostComponentService>();
    ASSERT_TRUE(first && first->IsInitialized());
    int stops = 0;
    first->Disable().Subscribe([&] { ++stops; });
    Start();
    RunFrames(1);
    // The second start stops the leftover component exactly once, and the reference to it has
    // become empty after the frame.
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(first);
}

namespace {
struct Listener : Object {
    int starts = 0;
    void Hear() { ++starts; }
};
}  // namespace

TEST(Core, TellsOfEachStartAlsoOfTheOneBefore) {
    Configure();
    Listener early, late;
    Core::AtEachStart(&early, &Listener::Hear);
    EXPECT_EQ(early.starts, 1) << "the first use starts the SDK";
    // Restarting from inside the stop callback makes sure the new start begins only when the stop
    // has reported its end.
    Core::Deinitialize([] { Core::Initialize(); });
    Core::AtEachStart(&late, &Listener::Hear);
    EXPECT_EQ(early.starts, 2);
    // Registered while the SDK is already running, the late listener is still called once for that
    // start. The early one has counted both starts.
    EXPECT_EQ(late.starts, 1);
}

TEST(Core, AMalformedConfigurationFailsTheStartAndNotItsReaders) {
    Resources::Provide("Core/config.json", "{\"servicesFacade\":");
    EXPECT_FALSE(Core::IsInitialized());
    // Readers still get a configuration object although the JSON is cut off; only the start
    // reports the failure.
    EXPECT_TRUE(Core::Config());
    EXPECT_THAT(Start().heard, testing::ElementsAre("failed", "false"));
}

TEST(Core, StartsByItselfUnlessToldOtherwise) {
    Configure(byHand);
    EXPECT_FALSE(Core::IsInitialized());
    World::StartAfresh();
    // The setting is accepted as text and in capitals too.
    Configure(R"("initializeCoreAutomatically":"TRUE")");
    EXPECT_TRUE(Core::IsInitialized());
}

TEST(Core, WaitsForSlowServicesAndThenTakesTheirPatch) {
    Configure(std::string(byHand) + "," + Service("pluginsServiceType", "Trial.SlowPlugins"));
    std::optional<bool> result;
    Core::Initialize([&](bool succeeded) { result = succeeded; });
    auto* plugins = Core::GetService<Trial::SlowPlugins>();
    ASSERT_TRUE(plugins);
    // The service can be looked up while the start is still waiting for it, and no result has been
    // reported so far.
    EXPECT_TRUE(Core::IsInitializing());
    EXPECT_FALSE(result);
    EXPECT_THAT(plugins->events, testing::ElementsAre("core_config_hash_mismatch"));

    // Reports the slow service as ready. After one more frame the start has succeeded, and the
    // configuration holds the patched value.
    plugins->started(true);
    RunFrames(1);
    EXPECT_EQ(result, true);
    EXPECT_EQ(Core::Config()->GetProperty("activityConfig/key")->Value(), "patched");

    bool isStopped = false;
    Core::Deinitialize([&] { isStopped = true; });
    EXPECT_FALSE(isStopped);
    // Stopping waits in the same way: the callback comes only after the service has reported its
    // own end.
    plugins->stopped();
    RunFrames(1);
    EXPECT_TRUE(isStopped);
}

TEST(Core, WaitsForRemoteConfigurationWhenToldTo) {
    const std::string handler = R"("remoteConfigHandlerTypeName":"Trial.PatientHandler","waitForRemoteConfig":)";
    Configure(handler + "false");
    EXPECT_TRUE(Core::IsInitialized());
    // Without waiting, the start completes and the handler has not been given a download callback.
    EXPECT_FALSE(Trial::PatientHandler::downloaded);

    World::StartAfresh();
    Configure(handler + "true");
    EXPECT_FALSE(Core::IsInitialized());
    EXPECT_FALSE(Core::GetService<Quorvane::IActivityService>()) << "nothing is prepared yet";
    // Completing the download lets the held start go on; until then not even the first service can
    // be looked up.
    Trial::PatientHandler::downloaded();
    RunFrames(1);
    EXPECT_TRUE(Core::IsInitialized());
    EXPECT_TRUE(Core::RemoteConfigHandler());
    Core::Deinitialize();
    EXPECT_TRUE(Trial::PatientHandler::isStopped);
    EXPECT_FALSE(Core::RemoteConfigHandler());
}

TEST(Core, AShutDownCanLeaveTheServicesInTheirPlaces) {
    Configure();
    // Called for its side effect, as the first use starts the SDK.
    Core::IsInitialized();
    Core::ShutDown(false);
    EXPECT_FALSE(Core::GetService<Quorvane::IActivityService>());
    // Lookup no longer finds the service, yet the direct accessor still returns it. Only a
    // shutdown with true clears that place as well.
    EXPECT_TRUE(Core::Activity());
    Start();
    Core::ShutDown(true);
    EXPECT_FALSE(Core::Activity());
}

TEST(Core, AStopOfWhatNeverStartedStillAnswers) {
    Configure(byHand);
    int answers = 0;
    Core::Deinitialized.Subscribe([&] { ++answers; });
    Core::Deinitialize([&] { ++answers; });
    // One answer comes from the event and one from the callback, although nothing was running.
    EXPECT_EQ(answers, 2);
    EXPECT_FALSE(Core::IsDeinitializing());
    Core::Deinitialized.Clear();
}
