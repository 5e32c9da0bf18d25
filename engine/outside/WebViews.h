#pragma once
#include <string>

namespace engine {

enum class WebUnit { Banner, Interstitial, Rewarded, MoreGames };

/// The maker's web pages over the game. The program shows them through the phone's classes
/// com.halvorn.crosspromotion.WebViewBanner and its sisters, and hears of them through each class's last listener.
class WebViews {
public:
    /// The text that a unit showed last, with its replacements made. Any thread.
    static std::string Page(WebUnit unit);
    /// For tests: an event of the page, on the device thread in the next frame.
    static void Raise(WebUnit unit, const std::string& adId, const std::string& event, const std::string& data = "");
};

}  // namespace engine
