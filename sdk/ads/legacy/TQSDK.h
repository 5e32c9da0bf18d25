#pragma once
#include <cstdint>

namespace Halvorn::DozirIzurav {

/// The entrance that older games know the SDK by.
class TQSDK {
public:
    /// What an ad in the game's world has earned, in millionths.
    static void TrackImmersiveAd(int64_t adValue);
};

}  // namespace Halvorn::DozirIzurav
