#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/messaging/AndroidFirebaseMessagingNativeProxy.h"

namespace Quorvane::Firebase::Android {

/// Registers the phone for push messages and keeps the last one.
class AndroidFirebaseMessagingService : public CoreService<IFirebaseMessagingService> {
public:
    engine::Event<> InitializationSucceeded, InitializationFailed;

    Entries LastMessageData() const override { return lastMessageData; }
    std::optional<std::string> PushToken() const override { return pushToken; }
    void ClearMessages() override;
    void FetchMessages() override;
    void ManualRegisterNotification() override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    /// False, with a warning, when the phone's messaging could not start.
    bool IsUsable(const char* operation) const;
    void TakeMessage(MessageData data);
    void TakeToken(std::string token);
    void RaiseInitializationSucceeded() { InitializationSucceeded.Raise(); }
    void RaiseInitializationFailed() { InitializationFailed.Raise(); }

    const std::shared_ptr<AndroidFirebaseMessagingNativeProxy> androidNative =
        std::make_shared<AndroidFirebaseMessagingNativeProxy>();
    Entries lastMessageData;
    std::optional<std::string> pushToken;
};

}  // namespace Quorvane::Firebase::Android
