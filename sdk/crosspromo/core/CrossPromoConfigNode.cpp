/*
 * Fills in a missing waterfall source, picks the settings block of an ad unit and describes all
 * these settings to the engine. The descriptions follow the class tree: the shared unit fields
 * stand at the base, so most units add none of their own.
 */
#include "sdk/crosspromo/core/CrossPromoConfigNode.h"

#include <stdexcept>

#include "engine/core/Describe.h"

namespace Quorvane::CrossPromo {

// The default goes in before the base class checks the node; the service refuses to start with an
// empty name.
bool CrossPromoConfigNode::Validate() {
    if (waterfallsSource.empty()) waterfallsSource = DefaultCrossPromoWaterfallSourceType;
    return ConfigNode::Validate();
}

// Gives a reference into this node, so the result must not be used once the node is gone.
const AdUnitConfiguration& CrossPromoConfigNode::GetAdUnitConfiguration(AdUnit adUnit) const {
    switch (adUnit) {
        case AdUnit::EmbeddedSquare:
            return embeddedSquareConfiguration;
        case AdUnit::Banner:
            return bannerConfiguration;
        case AdUnit::Interstitial:
            return interstitialConfiguration;
        case AdUnit::Rewarded:
            return rewardedConfiguration;
        case AdUnit::MoreGames:
            return moreGamesConfiguration;
        case AdUnit::InteractiveIcon:
            return interactiveIconsConfiguration;
    }
    // Reached only by a value that is none of the cases above; a new unit needs its own case.
    throw std::out_of_range("adUnit");
}

ENUM(EmbeddedSquareBehaviourOnClick, DoNothing, ShowNextVideo, Hide);
ENUM(EditorEventBehaviour, SendSuccessEvents, SendFailedEvents, DoNotSendEvents);

DESCRIBE(AdUnitConfiguration) {
    FIELDS(defaultPlacementIdentifier, adsDownloadedInAdvance);
}
DESCRIBE(BannerAdUnitConfiguration, AdUnitConfiguration) {}
DESCRIBE(InterstitialConfiguration, AdUnitConfiguration) {}
DESCRIBE(RewardedConfiguration, AdUnitConfiguration) {}
DESCRIBE(MoreGamesConfiguration, AdUnitConfiguration) {}
DESCRIBE(InteractiveIconsConfiguration, AdUnitConfiguration) {}
DESCRIBE(EmbeddedSquareAdUnitConfiguration, AdUnitConfiguration) {
    FIELDS(behaviourOnClick, nextVideoDelay);
}
DESCRIBE(CrossPromoConfigNode, Config::ConfigNode) {
    FIELDS(waterfallsSource, prepareQueuesOnInit, waterfallsRefreshDelayHours, embeddedSquareConfiguration,
           bannerConfiguration, interstitialConfiguration, rewardedConfiguration, moreGamesConfiguration,
           interactiveIconsConfiguration, iosSchemaTranslationUrl, maximumConcurrentDownloads, editorEventBehaviour,
           additionalQueues);
}

}  // namespace Quorvane::CrossPromo
