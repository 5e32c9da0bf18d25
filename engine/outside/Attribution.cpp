/*
 * Plays the install attribution service: calls are recorded with their arguments, and Start later
 * hands the receiver a prepared conversion or an error. Init only stores the receiver, so it must
 * have run by the time that report is due. DeviceId reads straight from the answers and needs
 * neither Init nor Start.
 */
#include "engine/outside/Attribution.h"

#include "engine/core/Ref.h"
#include "engine/core/Static.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

static Static<Ref<AttributionReceiver>> receiver;
Attribution::Answers Attribution::answers;

static void ForgetAttributionAnswers() {
    Attribution::answers = {};
}
RESTART_HOOK(RestartStage::NewPhone, ForgetAttributionAnswers);

void Attribution::Init(const std::string& devKey, const std::string& storeId, AttributionReceiver* hears) {
    RecordSdkCall("Attribution.Init", devKey, storeId);
    // A later Init replaces the receiver, and a report already on its way goes to the new one.
    receiver = hears;
}
void Attribution::SetCustomerId(const std::string& id) {
    RecordSdkCall("Attribution.SetCustomerId", id);
}
void Attribution::SubscribeDeepLinks() {
    RecordSdkCall("Attribution.SubscribeDeepLinks");
}
void Attribution::SetDebug(bool on) {
    RecordSdkCall("Attribution.SetDebug", on);
}
void Attribution::ReadConsentText(bool on) {
    RecordSdkCall("Attribution.ReadConsentText", on);
}
void Attribution::SetAdditionalData(const Texts& data) {
    RecordSdkCall("Attribution.SetAdditionalData", data);
}
void Attribution::SetInviteLink(const std::string& id) {
    RecordSdkCall("Attribution.SetInviteLink", id);
}
void Attribution::SetPartnerFilter(const std::vector<std::string>& partners) {
    RecordSdkCall("Attribution.SetPartnerFilter", partners);
}

void Attribution::Start() {
    RecordSdkCall("Attribution.Start");
    constexpr double delay = 0.2;
    RunLater(delay, [] {
        // Receiver and answers are looked up after the 0.2 seconds, not when Start is called. A
        // receiver that was never set or is gone by then ends the step quietly.
        AttributionReceiver* hears = receiver;
        if (!hears) return;
        if (answers.conversionError.empty())
            hears->OnConversionSuccess(answers.conversion);
        else
            hears->OnConversionFailure(answers.conversionError);
    });
}

void Attribution::SendEvent(const std::string& name, const std::optional<Texts>& values) {
    // The optional is passed on as it is, so an event without values is not turned into one with
    // an empty map.
    RecordSdkCall("Attribution.SendEvent", name, values);
}
void Attribution::LogAdRevenue(const AdRevenueRecord& record, const Texts& values) {
    // The record is spread into single arguments, and this order is the one in which they are
    // recorded.
    RecordSdkCall("Attribution.LogAdRevenue", record.network, record.mediation, record.currency, record.revenue,
                  values);
}
void Attribution::SetUninstallToken(const std::string& token) {
    RecordSdkCall("Attribution.SetUninstallToken", token);
}
std::string Attribution::DeviceId() {
    return answers.deviceId;
}

}  // namespace engine
