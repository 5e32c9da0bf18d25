#pragma once
#include <string>

#include "sdk/privacy_analytics/consent/ConsentStatus.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"

namespace Quorvane::Privacy {

enum class ConsentContextFlags {
    None = 0,
    NoStrictAgeSignal = 1  ///< the user refused to state the age and counts as under age
};

/// One answer. Without arguments: nobody has answered.
struct Consent {
    ConsentType Type = ConsentType::None;  ///< exactly one kind
    std::string ServiceIdentifier;         ///< of one data-processing service; empty for kinds with one consent for all
    ConsentStatus Status = ConsentStatus::Unknown;
    ConsentContextFlags ContextFlags = ConsentContextFlags::None;

    Consent() = default;
    Consent(ConsentType type, ConsentStatus status, ConsentContextFlags flags = ConsentContextFlags::None)
        : Type(type), Status(status), ContextFlags(flags) {}
    Consent(ConsentType type, std::string serviceIdentifier, ConsentStatus status,
            ConsentContextFlags flags = ConsentContextFlags::None)
        : Type(type), ServiceIdentifier(std::move(serviceIdentifier)), Status(status), ContextFlags(flags) {}
};

}  // namespace Quorvane::Privacy
