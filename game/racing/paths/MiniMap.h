#pragma once
#include <vector>

#include "engine/scene/Component.h"

class BaseAnimController;

/// The map of a track race with a marker for each racer.
class MiniMap : public engine::Component {
public:
    struct MiniMapPlayer {
        engine::Ref<engine::SceneObject> playerMiniMapObject;
        engine::Ref<BaseAnimController> playerController;
        bool itsPlayer = false;

        void UpdatePos();
    };

    engine::Ref<engine::SceneObject> playerIndicator;
    engine::Ref<engine::SceneObject> opponentIndicator;  ///< copied for every opponent but the first

    std::vector<MiniMapPlayer> miniMapPlayers;

    void AnimStarted(float, float) { SetEnabled(true); }
    void AnimStoped() { SetEnabled(false); }

    void OnStart() override;
    void OnPhysicsStep() override;

private:
    void AddMarker(BaseAnimController* racer);
    engine::SceneObject* OpponentMarker() const;
};
