#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"

namespace Quorvane::Firebase::Android {

/// Registers the phone; messages are not read yet.
class AndroidFirebaseMessagingService : public CoreService<IFirebaseMessagingService> {
public:
    const MessageData& LastMessageData() const override { return lastMessageData; }
    std::optional<std::string> PushToken() const override { return pushToken; }
    void ClearMessages() override;
    void FetchMessages() override {}
    void ManualRegisterNotification() override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    void TakeToken(const std::string& token);

    MessageData lastMessageData;
    std::optional<std::string> pushToken;
};

}  // namespace Quorvane::Firebase::Android
