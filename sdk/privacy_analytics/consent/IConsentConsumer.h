#pragma once
#include "engine/core/Event.h"

namespace Quorvane::Privacy {

/// A service that collects data only as far as the player allows.
class IConsentConsumer {
public:
    engine::Event<bool> HasConsentChanged;  ///< with the new `HasConsent`

    virtual bool HasConsent() const = 0;
    /// The player has been asked, whatever the answer.
    virtual bool HasAskedForConsent() const = 0;

protected:
    ~IConsentConsumer() = default;
};

}  // namespace Quorvane::Privacy
