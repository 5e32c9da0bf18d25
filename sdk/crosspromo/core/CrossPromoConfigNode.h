#pragma once
#include <vector>

#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/AdUnitConfiguration.h"
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::CrossPromo {

/// What a run without a phone pretends after each ad.
enum class EditorEventBehaviour : int32_t { SendSuccessEvents, SendFailedEvents, DoNotSendEvents };

class CrossPromoConfigNode : public Config::ConfigNode {
public:
    static constexpr const char* ConfigNodeKey = "CrossPromo";
    static constexpr const char* ConfigKey = ConfigNodeKey;
    static constexpr const char* OfflineQueueName = "offline";
    static constexpr const char* DefaultCrossPromoWaterfallSourceType =
        "Quorvane.CrossPromo.WaterfallSource.CrossPromoWaterfallSource";
    /// How a page pauses its video.
    static constexpr const char* VideoPauseJsCallString = "document.getElementById('main_video').pause();";

    std::string waterfallsSource = DefaultCrossPromoWaterfallSourceType;  ///< full name of the class
    bool prepareQueuesOnInit = true;
    float waterfallsRefreshDelayHours = 12;  ///< 0 or less: never
    EmbeddedSquareAdUnitConfiguration embeddedSquareConfiguration;
    BannerAdUnitConfiguration bannerConfiguration;
    InterstitialConfiguration interstitialConfiguration;
    RewardedConfiguration rewardedConfiguration;
    MoreGamesConfiguration moreGamesConfiguration;
    InteractiveIconsConfiguration interactiveIconsConfiguration;
    std::string iosSchemaTranslationUrl = "https://icons.example.org/url-schemes.csv";  ///< not for this platform
    int32_t maximumConcurrentDownloads = 3;
    CrossPromo::EditorEventBehaviour editorEventBehaviour = EditorEventBehaviour::SendSuccessEvents;
    std::vector<std::string> additionalQueues;  ///< requested besides the default and the offline one

    std::string Key() const override { return ConfigNodeKey; }
    /// Brings an empty waterfall source back to the usual one.
    bool Validate() override;

    /// Throws `std::out_of_range` for anything but the six units.
    const AdUnitConfiguration& GetAdUnitConfiguration(AdUnit adUnit) const;
};

}  // namespace Quorvane::CrossPromo
