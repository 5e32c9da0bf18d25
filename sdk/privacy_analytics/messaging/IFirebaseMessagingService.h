#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Firebase {

/// Push messages.
class IFirebaseMessagingService : public ICoreService {
public:
    using MessageData = engine::Map<std::string, std::string>;

    engine::Event<MessageData> MessageReceived;
    engine::Event<std::string> TokenReceived;

    /// Empty before any message.
    virtual const MessageData& LastMessageData() const = 0;
    virtual std::optional<std::string> PushToken() const = 0;
    virtual void ClearMessages() = 0;
    virtual void FetchMessages() = 0;
    virtual void ManualRegisterNotification() = 0;
};

}  // namespace Quorvane::Firebase
