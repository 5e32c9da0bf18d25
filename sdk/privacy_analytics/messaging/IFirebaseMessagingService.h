#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Firebase {

/// Push messages. Only the maker's own entries, "halvorn.…", are handed on. Events come on the main thread.
class IFirebaseMessagingService : public ICoreService {
public:
    /// Nothing for a message that could not be read.
    using MessageData = std::optional<engine::Map<std::string, std::string>>;

    engine::Event<MessageData> MessageReceived;
    engine::Event<std::string> TokenReceived;

    /// Empty entries before any message.
    virtual const MessageData& LastMessageData() const = 0;
    virtual void ClearMessages() = 0;
    virtual std::optional<std::string> PushToken() const = 0;
    /// Hands over the message by which the player opened the app, unless that was done.
    virtual void FetchMessages() = 0;
    virtual void ManualRegisterNotification() = 0;
};

}  // namespace Quorvane::Firebase
