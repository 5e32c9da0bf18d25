#pragma once

namespace Quorvane::BusinessLogic {

/// The mediation in use: by this name it reports its own impressions, analytics know it as this platform, and the list
/// of the SDK's modules has it under this id.
inline constexpr const char *MainMediationName = "Mediation", *MainMediationAdPlatform = "mediation",
                            *MainMediationModuleId = "main_mediation";

}  // namespace Quorvane::BusinessLogic
