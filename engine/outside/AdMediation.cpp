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

static void ForgetMediationAnswers() { AdMediation::answers = {}; }
RESTART_HOOK(RestartStage::NewPhone, ForgetMediationAnswers);

static Static<std::string> segment;

template <class... Args>
static void Record(const char* call, const Args&... arguments) {
    RecordCall(Journal::Kind::Sdk, call, arguments...);
}

void AdMediation::SetDebug(bool on) { Record("AdMediation.SetDebug", on); }
void AdMediation::SetMeta(const std::string& key, const std::string& value) {
    Record("AdMediation.SetMeta", key, value);
}
void AdMediation::SetCcpa(bool on) { Record("AdMediation.SetCcpa", on); }
void AdMediation::SetCoppa(bool on) { Record("AdMediation.SetCoppa", on); }
void AdMediation::SetGdpr(bool consents) { Record("AdMediation.SetGdpr", consents); }
void AdMediation::SetSegment(const std::string& name) {
    Record("AdMediation.SetSegment", name);
    segment = name;
}
std::string AdMediation::Segment() { return segment; }
void AdMediation::OpenTestSuite() { Record("AdMediation.OpenTestSuite"); }
void AdMediation::CheckIntegration() { Record("AdMediation.CheckIntegration"); }

bool AdMediation::IsCapped(AdFormat format, const std::string& placement) {
    Record("AdMediation.IsCapped", NameOf(format), placement);
    return answers.capped.contains(placement);
}

void AdMediation::Start(const std::string& appKey, const std::optional<std::string>& userId) {
    Record("AdMediation.Start", appKey, userId);
    constexpr double delay = 0.1;
    RunLater(delay, [] {
        if (answers.startError.empty())
            Started.Raise(answers.adQuality);
        else
            StartFailed.Raise(answers.startError);
    });
}

}  // namespace engine
