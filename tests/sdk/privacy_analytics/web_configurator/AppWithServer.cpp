/*
 * Sets up and steers the app that the web configurator tests run in. Start packs a configuration,
 * puts a scripted server behind its address and initializes the SDK, while an analytics service
 * defined here writes down what it is told. Requests collect in the fixture and are answered with
 * its current reply; the analytics' notes collect in a list outside it, which Heard empties.
 * Restart begins a new run with an empty request list.
 */
#include "AppWithServer.h"

#include "engine/core/World.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/PackedConfig.h"
#include "tests/support/ScriptedConsent.h"
#include "tests/support/ScriptedRemoteConfig.h"

using namespace engine;

namespace ConfiguredApp {

static Static<std::vector<std::string>> heard;

class Analytics : public Quorvane::CoreService<Quorvane::Firebase::IFirebaseService> {
public:
    void LogEvent(const std::string& name) override { heard.push_back(name); }
    void LogEvent(const std::string& name, const Quorvane::Firebase::EventParameters& parameters) override {
        // One entry for each parameter, as in "groupDiff: uuid=g1"; an event that comes with an
        // empty set of parameters leaves no trace.
        for (const auto& [key, value] : parameters) heard.push_back(name + ": " + key + "=" + value.As<std::string>());
    }
    void LogEventOnce(const std::string&) override {}
    void SetConsent(bool) override {}
    void SetUserId(const std::string&) override {}
    void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) override {
        // An absent value is noted as "name=none" and an empty one as "name=", so tests can tell
        // the two apart.
        heard.push_back(name + "=" + value.value_or("none"));
    }
    std::optional<std::string> AppInstanceId() const override { return {}; }
    void SetAppInstanceId(const std::string&) override {}
    bool HasConsent() const override { return true; }
    bool HasAskedForConsent() const override { return true; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

DESCRIBE(Analytics, Quorvane::Firebase::IFirebaseService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

}  // namespace ConfiguredApp

void AppWithServer::Start(const std::string& settings, const std::string& handler) {
    BringOwnNeighbours("sdk_privacy_analytics_web_configurator");
    Resources::Provide("Core/BuildDefines/platformInfo.txt", "3");
    // `settings` is pasted in as raw JSON members, so it brings the commas between its members but
    // none at its ends. An empty `handler` leaves a type name without a class, and tests then
    // start downloads themselves.
    PackConfig(R"({"servicesFacade":{"remoteConfigHandlerTypeName":
        "Quorvane.WebConfigurator.)" +
               handler + R"("}, "diffInfo": {}, "trial": {"value": "packed", "other": "packed"},
        "logger": {"releaseBuildFilterSettings": {"typeFilter": 7, "autogenerateCategories": false}},
        "ConfigServiceConfigNode": {"panelApplicationId": "app", "webRequestConfiguration": {"requestUrl": ")" +
               address + R"("}, )" + settings + "}}");
    // The reply is read when a request arrives, so a test can change it between two downloads.
    // This must be in place before the SDK is initialized, because a handler begins to download
    // during that step.
    Http::Answer("", address, [this](const HttpRequest& request) {
        requests.push_back(request);
        return reply;
    });
    Quorvane::Metadata::SystemLocaleProvider::Initialize();
    // A failed ASSERT leaves just this function; the test that called Start goes on.
    ASSERT_TRUE(Core::IsInitialized());
}

void AppWithServer::Restart(const std::string& settings, const std::string& handler) {
    World::Restart();
    // Cleared before Start, so that requests sent during the new start are kept.
    requests.clear();
    Start(settings, handler);
}

void AppWithServer::AskForConsent(Quorvane::Privacy::ConsentType kind) {
    Core::GetService<ScriptedConsent>()->Answer({}, kind);
}

void AppWithServer::Provide(const RemoteValues& values) {
    ScriptedRemoteConfig::Provide(values);
}

void AppWithServer::Update(const RemoteValues& values) {
    // The values are replaced before the event is raised, so a listener that reads them from the
    // service sees the new ones.
    Provide(values);
    auto* service = Core::GetService<ScriptedRemoteConfig>();
    service->RemoteConfigUpdated.Raise(service->RemoteConfig(), {});
}

std::vector<std::string> AppWithServer::Heard() {
    // Takes the list and leaves an empty one, so each call tells only what is new.
    return std::exchange(ConfiguredApp::heard.Value(), {});
}

std::vector<std::string> AppWithServer::Asked() const {
    std::vector<std::string> paths;
    // Cuts by length without comparing, so a request to another host would show up as a garbled
    // path and fail the comparison.
    for (const HttpRequest& request : requests) paths.push_back(request.url.substr(std::string(address).size()));
    return paths;
}
