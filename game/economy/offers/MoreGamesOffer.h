#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// What `MoreGamesController` offers, for the player to take: the next game to look at and a video, each for coins.
class MoreGamesOffer : public engine::Component {
public:
    engine::Ref<engine::SceneObject> gameContent, videoContent;  ///< shown while there is such an offer
    engine::Ref<engine::SceneObject> emptyContent;               ///< shown when all games have been looked at
    engine::Ref<engine::UiImage> gameIcon;
    engine::Ref<engine::UiText> gameName, gamePay, videoPay;

    void Refresh();
    void Visit();
    void WatchVideo();

    void OnStart() override;

private:
    void GamesKnown(DisplayAppEntry, int) { Refresh(); }
    void VisitPaid(DisplayAppEnumType) { Refresh(); }  // also in the store, which offers some of them
};
