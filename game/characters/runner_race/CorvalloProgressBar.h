#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}

/// Shows how far each runner has come.
class CorvalloProgressBar : public engine::Component {
public:
    engine::Ref<engine::UiImage> fillImage;
    engine::Ref<engine::SceneObject> startPoint, finishPoint;  ///< ends of the bar
    engine::Ref<engine::SceneObject> opponentsParent;          ///< its first child is the marker of an opponent
    engine::Ref<engine::SceneObject> playerPoint;

    // 0 at the start, 1 at the goal.
    void SetFillAmount(float amount);
    void SetOpponentFillAmount(int opponentIndex, float amount);

    void OnStart() override;

private:
    engine::Vector3 PlaceAt(float share) const;

    std::vector<engine::Ref<engine::SceneObject>> opponentsPoints;
};
