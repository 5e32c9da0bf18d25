/*
 * Stands in for the ad network's start-up: calls that set or start something are recorded, and
 * callbacks run after a fixed delay through RunLater. Nothing is really started; the configuration
 * is merely kept for Config to return.
 */
#include "engine/outside/MobileAds.h"

#include "engine/core/Static.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

static constexpr double AnswerDelay = 0.1;
static Static<std::optional<MobileAdsConfig>> configuration;
std::optional<std::string> MobileAds::inspectorError;

// Hooked to the new-phone restart, so a report set for one phone does not reach the next.
static void ForgetInspectorError() {
    MobileAds::inspectorError.reset();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetInspectorError);

std::optional<MobileAdsConfig> MobileAds::Config() {
    return configuration;
}

void MobileAds::SetConfig(const MobileAdsConfig& config) {
    RecordCall(Journal::Kind::Sdk, "MobileAds.SetConfig", config.testDevices, config.personalization);
    configuration = config;
}

void MobileAds::Start(std::function<void()> done) {
    RecordCall(Journal::Kind::Sdk, "MobileAds.Start");
    RunLater(AnswerDelay, std::move(done));
}

void MobileAds::StartImmersive(std::function<void()> done) {
    RecordCall(Journal::Kind::Sdk, "MobileAds.StartImmersive");
    RunLater(AnswerDelay, std::move(done));
}

void MobileAds::OpenInspector(std::function<void(std::optional<std::string>)> done) {
    RecordCall(Journal::Kind::Sdk, "MobileAds.OpenInspector");
    // Read when the answer is due, so an error set within the 0.1 seconds after the call still
    // counts.
    RunLater(AnswerDelay, [done = std::move(done)] { done(inspectorError); });
}

}  // namespace engine
