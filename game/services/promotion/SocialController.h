#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/services/promotion/SocialTypeEnum.h"

namespace Utils::Socials {

/// Opens the maker's pages on social sites.
class SocialController : public SceneSingleton<SocialController> {
public:
    /// The player came back from the page of this site.
    static inline engine::Static<engine::Event<SocialTypeEnum>> IsSocialRewardClaimEvent;

    bool GetButtonState(SocialTypeEnum socialType) const { return (void)socialType, false; }
};

}  // namespace Utils::Socials
