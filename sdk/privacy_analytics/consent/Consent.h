#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Containers.h"

namespace Quorvane::Privacy {

/// Kinds of consent; a question may be about several.
enum class ConsentType { None = 0, Legal = 1, AdvertisingIdentifier = 2, AgeCompliance = 4, All = 7 };

constexpr ConsentType operator&(ConsentType a, ConsentType b) { return ConsentType(int(a) & int(b)); }
constexpr ConsentType operator|(ConsentType a, ConsentType b) { return ConsentType(int(a) | int(b)); }

enum class ConsentStatus { Unknown = 0, Granted = 1, Denied = 2, Unavailable = 3 };

enum class ConsentContextFlags {
    None = 0,
    NoStrictAgeSignal = 1  ///< the user refused to state the age and counts as under age
};

/// One answer.
struct Consent {
    ConsentType Type = ConsentType::None;
    std::string ServiceIdentifier;  ///< of one data-processing service; empty for kinds with one consent for all
    ConsentStatus Status = ConsentStatus::Unknown;
    ConsentContextFlags ContextFlags = ConsentContextFlags::None;
};

struct ConsentViewResult {
    std::string Error;  ///< empty on success
    engine::Map<ConsentType, std::string> ConsentErrors;  ///< by the kinds of the views that failed
    std::vector<Consent> Consents;
};

}  // namespace Quorvane::Privacy
