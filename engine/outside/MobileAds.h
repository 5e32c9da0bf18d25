#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct MobileAdsConfig {
    enum class Personalization { Default, Enabled, Disabled };

    std::vector<std::string> testDevices;
    Personalization personalization = Personalization::Default;
};

/// The outside ad network behind the ads inside the game's world.
class MobileAds {
public:
    /// None until one is set.
    static std::optional<MobileAdsConfig> Config();
    static void SetConfig(const MobileAdsConfig& config);

    static void Start(std::function<void()> done);
    static void StartImmersive(std::function<void()> done);
    /// Done with an error text, or with none.
    static void OpenInspector(std::function<void(std::optional<std::string> error)> done);

    /// What opening the inspector reports, until the next new phone.
    static std::optional<std::string> inspectorError;
};

}  // namespace engine
