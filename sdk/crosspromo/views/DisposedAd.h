#pragma once

namespace Quorvane::CrossPromo {

/// Somebody uses an ad that has ended: thrown or logged, by the settings.
void ReportDisposedAd();

}  // namespace Quorvane::CrossPromo
