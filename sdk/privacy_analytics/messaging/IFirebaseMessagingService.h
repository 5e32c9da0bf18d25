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
    using Entries = engine::Map<std::string, std::string>;
    /// Nothing for a message that could not be read.
    using MessageData = std::optional<Entries>;

    engine::Event<MessageData> MessageReceived;
    engine::Event<std::string> TokenReceived;

    /// Empty before any message and after one that could not be read.
    virtual Entries LastMessageData() const = 0;
    virtual void ClearMessages() = 0;
    virtual std::optional<std::string> PushToken() const = 0;
    /// Hands over the message by which the player opened the app, unless that was done.
    virtual void FetchMessages() = 0;
    virtual void ManualRegisterNotification() = 0;
};

}  // namespace Quorvane::Firebase
