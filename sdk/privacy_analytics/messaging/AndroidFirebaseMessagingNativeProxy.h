#pragma once
#include <memory>
#include <set>

#include "engine/device/Java.h"
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"

namespace Quorvane::Firebase {

/// Hears from the phone's push messaging and reads its messages. The events come on the main thread.
class AndroidFirebaseMessagingNativeProxy : public std::enable_shared_from_this<AndroidFirebaseMessagingNativeProxy> {
public:
    using MessageData = IFirebaseMessagingService::MessageData;

    engine::Event<> InitializationSucceeded, InitializationFailed;
    engine::Event<MessageData> MessageReceived;
    engine::Event<std::string> TokenReceived;

    /// What the phone calls.
    engine::JavaListener MakeListener();
    /// Hands over the message by which the player opened the app; each message once.
    void ProcessIntentExtras();

private:
    void InitializeSucceeded();
    void TokenFetchSucceeded(std::string token);
    void TokenFetchFailed(std::string message);
    void RemoteMessageReceived(std::string json);

    std::set<std::string> processedNotifications;  // identifiers
};

}  // namespace Quorvane::Firebase
