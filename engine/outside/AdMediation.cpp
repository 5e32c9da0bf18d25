/*
 * Plays the ad mediation service without a network: calls are written down by RecordSdkCall, and
 * what comes back is taken from `answers`. Start reports later through Started or StartFailed,
 * while IsCapped answers at once. The segment is remembered apart from the answers, so resetting
 * those leaves it alone.
 */
#include "engine/outside/AdMediation.h"

#include "engine/core/Enums.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

ENUM(AdFormat, Banner, Interstitial, Rewarded);

Static<Event<bool>> AdMediation::Started;
Static<Event<std::string>> AdMediation::StartFailed;
Static<Event<MediatedImpression>> AdMediation::Impression;
AdMediation::Answers AdMediation::answers;

static void ForgetMediationAnswers() {
    AdMediation::answers = {};
}
// Puts the default answers back for a new phone, so that settings of one test do not reach the
// next.
RESTART_HOOK(RestartStage::NewPhone, ForgetMediationAnswers);

static Static<std::string> segment;

void AdMediation::SetDebug(bool on) {
    RecordSdkCall("AdMediation.SetDebug", on);
}
void AdMediation::SetMeta(const std::string& key, const std::string& value) {
    RecordSdkCall("AdMediation.SetMeta", key, value);
}
void AdMediation::SetCcpa(bool on) {
    RecordSdkCall("AdMediation.SetCcpa", on);
}
void AdMediation::SetCoppa(bool on) {
    RecordSdkCall("AdMediation.SetCoppa", on);
}
void AdMediation::SetGdpr(bool consents) {
    RecordSdkCall("AdMediation.SetGdpr", consents);
}
void AdMediation::SetSegment(const std::string& name) {
    RecordSdkCall("AdMediation.SetSegment", name);
    segment = name;
}
std::string AdMediation::Segment() {
    return segment;
}
void AdMediation::OpenTestSuite() {
    RecordSdkCall("AdMediation.OpenTestSuite");
}
void AdMediation::CheckIntegration() {
    RecordSdkCall("AdMediation.CheckIntegration");
}

bool AdMediation::IsCapped(AdFormat format, const std::string& placement) {
    RecordSdkCall("AdMediation.IsCapped", NameOf(format), placement);
    // The cap goes by placement name alone; the format is only recorded.
    return answers.capped.contains(placement);
}

void AdMediation::Start(const std::string& appKey, const std::optional<std::string>& userId) {
    RecordSdkCall("AdMediation.Start", appKey, userId);
    constexpr double delay = 0.1;
    // The answers are read when the delay of 0.1 seconds is over, so a change made right after
    // Start still counts. Each call brings its own report, with exactly one of the two events.
    RunLater(delay, [] {
        if (answers.startError.empty())
            Started.Raise(answers.adQuality);
        else
            StartFailed.Raise(answers.startError);
    });
}

}  // namespace engine
