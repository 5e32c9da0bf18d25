#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/services/bridge/TQPluginsBinding.h"

class AnimatedObject;
namespace engine {
class ListLayout;
class UiImage;
class UiText;
}  // namespace engine

/// The box on the play menu that every watched video fills by one chunk. Each full box makes the next one larger.
class MysteryBox : public Utils::SceneSingleton<MysteryBox> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    engine::Ref<AnimatedObject> infoAnim;  ///< tells how the box is filled
    bool canShowVideo = false;             ///< the button starts a video; else it plays the hint
    Objects collectContentObjects;         ///< when it is full
    Objects chunksContentObjects;          ///< before that
    engine::Ref<engine::ListLayout> chunksLayoutGroup;
    std::vector<engine::Ref<engine::UiImage>> chunksEnableImages;  ///< filled chunks
    Objects chunksEnableParents;                                   ///< chunks that this box has
    engine::Ref<engine::UiText> counterTxt;
    // By the number of boxes opened so far.
    std::vector<int> chunksPerVideoCollected{3, 4, 5, 6, 7, 8, 9, 10};
    std::vector<int> paddingPerVideoCollected{48, 42, 36, 30, 18, 12, 6, 0};

    int chunksCount = 0;  ///< those that there are pictures for

    /// Chunks that the present box needs. Fits the list's padding to them.
    int chunksPerVideoCount();
    void VideoWatchedWithSuccess();
    void OpenMysteryBox();
    void ShowVideo();
    void ShowInfo();
    void CheckMysteryReward() { RefreshContent(); }
    void RefreshContent();

    void OnCreate() override;

private:
    void CountVideo(TQPluginsBinding::BonusType bonus, bool itsFromTicket);
    void HandleBoardShow(BoardManager::Board board);
    void PanelShown(bool paysCoins);
    void PanelClosed(bool paysCoins);
    void CountBox();

    StoredValue videoIndex{"MysteryVideoIndex", 0};          ///< chunks filled, also beyond a full box
    StoredValue videoCollected{"MysteryVideoCollected", 0};  ///< boxes opened
    engine::Ref<BoardManager> boards;                        ///< listened to
};
