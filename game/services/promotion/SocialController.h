#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/services/promotion/SocialTypeEnum.h"

namespace Utils::Socials {

/// Opens the maker's pages on social sites and notices whether the player really went there.
class SocialController : public SceneSingleton<SocialController> {
public:
    static constexpr double waitingInBackgroundToAccept = 1.5;  ///< seconds

    static inline engine::Static<engine::Event<>> IsReadyEvent;  ///< remote configuration has its say from now on
    /// The player came back from the page of this site.
    static inline engine::Static<engine::Event<SocialTypeEnum>> IsSocialRewardClaimEvent;
    static inline engine::Static<bool> IsReady{false};

    std::vector<SocialTypeEnum> enabledButtons;  ///< shown unless remote configuration says otherwise
    // The maker's pages by site, and how a site's own app opens them.
    std::vector<std::string> webUrls{
        "https://facebook.example.invalid/halvorn", "https://twitter.example.invalid/halvorn",
        "https://youtube.example.invalid/halvorn",  "https://instagram.example.invalid/halvorn",
        "https://tumblr.example.invalid/halvorn",   "https://weibo.example.invalid/halvorn",
        "https://discord.example.invalid/halvorn"};
    std::vector<std::string> appUrlsForAndroid{"socialdemo://page/halvorn"};
    std::vector<std::string> appUrls{"socialdemo://profile/halvorn"};  ///< on the other platform; only kept

    bool GetButtonState(SocialTypeEnum socialType) const;
    /// Nothing while the player hasn't come back from another one.
    void ShowSocial(SocialTypeEnum socialType);
    std::string GetAppUrl(SocialTypeEnum socialType) const;
    std::string GetWebUrl(SocialTypeEnum socialType) const;

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine AwaitBridge();
    engine::Routine ShowSocialCor(SocialTypeEnum socialType);
    bool OpenApp(const std::string& address) const;
    void ApplicationPaused(bool paused);

    double acceptTime = 0;                                       ///< real time from which on a return counts
    SocialTypeEnum currentOpeningSocial = SocialTypeEnum::NONE;  ///< whose visit is pending
};

}  // namespace Utils::Socials
