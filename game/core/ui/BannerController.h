#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

class GuiImageAnim;

/// Shows the banner ad on the boards that carry one, with a strip behind it.
class BannerController : public Utils::SceneSingleton<BannerController> {
public:
    static constexpr const char* BOARDS_PARAMETER = "_GAME_BANNER_BOARDS_CONFIG";
    static constexpr const char* BANNER_PARAMETER = "_GAME_SHOW_BANNER_BACKGROUND";

    std::vector<BoardManager::Board> boardsWithBanner;  ///< unless remote configuration lists others
    engine::Ref<engine::SceneObject> bannerBG;          ///< the strip, with its GuiImageAnim
    engine::Ref<engine::SceneObject> editorBannerTest;  ///< switched off at the start
    bool showBannerBackground = false;

    bool CanShowBanner(BoardManager::Board board) const;
    bool IsBoardWithBanner(BoardManager::Board board) const;
    void HideBanner();
    void RefreshBanner();
    void RefreshBanner(float delay);
    /// The last request for the current board succeeded.
    bool BannerIsShown() const { return bannerIsShown; }

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;

    void ReadRemoteSettings();
    void HandleBoardShow(BoardManager::Board board);
    void HandleBannerDisplay();
    void ShowOrHide(BoardManager::Board board);
    void ShowBackground();
    void HideBackground();

    engine::Ref<GuiImageAnim> BGImageAnim;
    int isBackgroundShowed = -1;  ///< -1 not yet known
    bool bannerIsShown = false;
};
