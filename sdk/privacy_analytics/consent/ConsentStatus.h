#pragma once

namespace Quorvane::Privacy {

/// An answer, also that of the phone about tracking for ads.
enum class ConsentStatus { Unknown = 0, Granted = 1, Denied = 2, Unavailable = 3 };

}  // namespace Quorvane::Privacy
