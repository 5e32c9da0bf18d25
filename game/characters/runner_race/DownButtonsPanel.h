#pragma once
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "engine/ui/UiRect.h"
#include "game/core/ui/BoardManager.h"

/// The bar of menu buttons along the bottom: coins store, character selection, play, fortune wheel, level selection.
/// Marks the one whose board is showing.
class DownButtonsPanel : public engine::Component {
public:
    static constexpr int ButtonCount = 5;

    engine::Ref<engine::SceneObject> buttonParent;  ///< its first children are the buttons' places
    std::vector<engine::SceneEvent<>> buttonEvents = std::vector<engine::SceneEvent<>>(ButtonCount);

    // By button
    std::vector<engine::Ref<engine::SceneObject>> buttonHighlights, buttonHighlights2;
    std::vector<engine::Ref<engine::SceneObject>> buttonNotificationsOncePerSession;

    engine::Ref<engine::SceneObject> additionalPlayButton;  ///< on the play menu only

    // The mark that slides along
    engine::Ref<engine::UiRect> downPanelVerticalIndicator;
    engine::Vector2 downPanelVerticalIndicatorMoveSize;  ///< while it travels
    float downPanelVerticalIndicatorMoveSpeed = 5;       ///< share of the missing way per second

    void SetHighlight(int activeIndex);
    void ButtonDownEvent(int index);
    void InvokeButtonRACE();
    void ShowCoinsStore();
    void ShowCarSelect();
    void EnablePlayButton();
    void DisablePlayButton();
    void OnBoardShow(BoardManager::Board board);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void BindButtons();
    void ShowNotifications() const;
    engine::Routine ReadIndicatorPlaces();

    struct Place {
        engine::Vector2 position, size;
    };
    std::vector<Place> indicatorPlaces;  ///< by button
    int currentIndex = 0;
    engine::Vector2 currentIndicatorPosition, currentIndicatorSize;
};
