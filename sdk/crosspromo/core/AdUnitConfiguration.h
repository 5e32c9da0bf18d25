#pragma once
#include <cstdint>
#include <string>

namespace Quorvane::CrossPromo {

/// Settings that every ad unit has.
struct AdUnitConfiguration {
    std::string defaultPlacementIdentifier = "default";  ///< serves placements without a queue of their own
    int32_t adsDownloadedInAdvance = 1;                  ///< of each queue
};

struct BannerAdUnitConfiguration : AdUnitConfiguration {};
struct InterstitialConfiguration : AdUnitConfiguration {};
struct RewardedConfiguration : AdUnitConfiguration {};
struct MoreGamesConfiguration : AdUnitConfiguration {};
struct InteractiveIconsConfiguration : AdUnitConfiguration {};

enum class EmbeddedSquareBehaviourOnClick : int32_t { DoNothing, ShowNextVideo, Hide };

struct EmbeddedSquareAdUnitConfiguration : AdUnitConfiguration {
    EmbeddedSquareBehaviourOnClick behaviourOnClick = EmbeddedSquareBehaviourOnClick::ShowNextVideo;
    float nextVideoDelay = 0.5f;  ///< seconds after the tap

    EmbeddedSquareAdUnitConfiguration() { adsDownloadedInAdvance = 2; }
};

}  // namespace Quorvane::CrossPromo
