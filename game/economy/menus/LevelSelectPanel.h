#pragma once
#include <string>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"
#include "game/core/ui/BoardManager.h"

class LevelSelectController;
namespace engine {
class ScrollView;
}

namespace UI::LevelSelect {

class LevelSelectButton;

/// The list of the level board: a tile for each level and a last one for what is to come.
class LevelSelectPanel : public engine::Component {
public:
    static inline engine::Static<int> ShowSliderOnID{-1};  ///< level to scroll to at the next showing; -1 = none

    engine::Curve guiSpeedCurve = engine::Curve::EaseInOut(0, 0.7f, 10, 0.2f);  ///< sliding speed over the position
    engine::Ref<LevelSelectButton> originButton;  ///< the first tile; the others are its copies

    void RefreshButtons();
    /// Also the tiles that neither opened nor closed.
    void ForceRefreshButtons();
    void ClickBackButton();

    void OnCreate() override;

private:
    DESCRIBED;

    void LevelSelectControllerInitialized();
    void CreateButtons();
    void RefreshButton(int index, bool force) const;
    void BoardShow(BoardManager::Board board);
    void LevelUnlockedEvent(int, const std::string&) { RefreshButtons(); }
    void LevelUnlockedByVideoEvent(int levelID, const std::string& levelName);

    engine::Ref<LevelSelectController> levelManager;
    std::vector<engine::Ref<LevelSelectButton>> levelButtons;
    engine::Ref<engine::ScrollView> scrollRect;
};

}  // namespace UI::LevelSelect
