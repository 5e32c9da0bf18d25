#include "engine/outside/Attribution.h"

#include "engine/core/Ref.h"
#include "engine/core/Static.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

static Static<Ref<AttributionReceiver>> receiver;
Attribution::Answers Attribution::answers;

static void ForgetAttributionAnswers() { Attribution::answers = {}; }
RESTART_HOOK(RestartStage::NewPhone, ForgetAttributionAnswers);

template <class... Args>
static void Record(const char* call, const Args&... arguments) {
    RecordCall(Journal::Kind::Sdk, call, arguments...);
}

void Attribution::Init(const std::string& devKey, const std::string& storeId, AttributionReceiver* hears) {
    Record("Attribution.Init", devKey, storeId);
    receiver = hears;
}
void Attribution::SetCustomerId(const std::string& id) { Record("Attribution.SetCustomerId", id); }
void Attribution::SubscribeDeepLinks() { Record("Attribution.SubscribeDeepLinks"); }
void Attribution::SetDebug(bool on) { Record("Attribution.SetDebug", on); }
void Attribution::ReadConsentText(bool on) { Record("Attribution.ReadConsentText", on); }
void Attribution::SetAdditionalData(const Texts& data) { Record("Attribution.SetAdditionalData", data); }
void Attribution::SetInviteLink(const std::string& id) { Record("Attribution.SetInviteLink", id); }
void Attribution::SetPartnerFilter(const std::vector<std::string>& partners) {
    Record("Attribution.SetPartnerFilter", partners);
}

void Attribution::Start() {
    Record("Attribution.Start");
    constexpr double delay = 0.2;
    RunLater(delay, [] {
        AttributionReceiver* hears = receiver;
        if (!hears) return;
        if (answers.conversionError.empty())
            hears->OnConversionSuccess(answers.conversion);
        else
            hears->OnConversionFailure(answers.conversionError);
    });
}

void Attribution::SendEvent(const std::string& name, const std::optional<Texts>& values) {
    Record("Attribution.SendEvent", name, values);
}
void Attribution::LogAdRevenue(const AdRevenueRecord& record, const Texts& values) {
    Record("Attribution.LogAdRevenue", record.network, record.mediation, record.currency, record.revenue, values);
}
void Attribution::SetUninstallToken(const std::string& token) { Record("Attribution.SetUninstallToken", token); }
std::string Attribution::DeviceId() { return answers.deviceId; }

}  // namespace engine
