#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The distance meter of a run: counters, bars and marks that slide along a line, for the player and the opponents.
/// It is fed from outside and never reads the game itself.
class DistanceManager : public Utils::SceneSingleton<DistanceManager> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    engine::Ref<engine::SceneObject> startTrans, endTrans;  ///< ends of the line
    engine::Ref<engine::UiText> counterTxt, opponentCounterTxt;
    engine::Ref<engine::UiImage> barImage, opponentBarImage;
    Objects middleObjects, opponentMiddleObjects;  ///< slide along the line
    engine::Ref<engine::SceneObject> marker;       ///< template of a level mark
    engine::Ref<engine::UiImage> progressImage;
    engine::Ref<engine::SceneObject> playerIndicator;
    engine::Ref<engine::SceneObject> opponentIndicator;  ///< template

    Objects markerList, opponentIndicatorsTab;  ///< in use, the templates first
    int currentDistance = -1, opponentCurrentDistance = -1;

    /// Whole metres; without a positive maximum only the counter changes.
    void SetDistance(int distance, int maxDistance);
    void SetOpponentDistance(int distance, int maxDistance);
    /// One level mark for each entry, in metres.
    void SetMarkers(const std::vector<float>& markers, float maxDistance);
    void SetOpponents(int count);
    /// Shares of the way, 0..1.
    void SetPlayerDistance(float percentage);
    void SetOpponentsDistance(const std::vector<float>& percentages);

    void OnCreate() override { instance = this; }
    void OnStart() override;

private:
    engine::Vector3 PlaceOnLine(float share) const;
    void MoveAlongLine(engine::SceneObject* mark, float share) const;
    void ShowShare(float share, engine::UiImage* bar, const Objects& marks) const;
};
