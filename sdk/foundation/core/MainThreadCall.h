#pragma once
#include "sdk/foundation/core/ThreadUtility.h"

namespace Quorvane::Utility {

/// The same function, run on the main thread. For listeners of the phone, which calls them on its own:
///
///     listener.On("TokenReceived", OnMainThread([](std::string token) { ... }));
template <class... Args>
auto OnMainThread(std::function<void(Args...)> function) {
    return [function = std::move(function)](Args... values) {
        ThreadUtility::ExecuteOnMainThread([function, values...] { function(values...); });
    };
}
template <class F>
auto OnMainThread(F function) {
    return OnMainThread(std::function(std::move(function)));
}

}  // namespace Quorvane::Utility
