#pragma once
#include "sdk/foundation/localization/ILocalizationService.h"

/// Localization was called locale once. Older code still asks for the service by these names.
namespace Quorvane::Localization {

class ILocaleService : public ILocalizationService {};
class LocaleService : public ILocaleService {};

}  // namespace Quorvane::Localization
