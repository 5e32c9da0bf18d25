#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

/// Decides when the player is asked to rate the game, and leads the popup.
class RateMeController : public Utils::SceneSingleton<RateMeController> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Static<bool> forceShowRateMe{false};  ///< a win asks for the popup

    // Remote configuration may replace these.
    bool ENABLE_RATE_ME = false;
    bool SHOW_RATE_POPUP_WITH_STARS = false;
    int FIRST_RATE_ME_POPUP_ATTEMPT = 10;     ///< runs before the first popup; -1: never
    int RATE_ME_POPUP_ATTEMPT_INTERVAL = 15;  ///< runs between later ones; -1: never again
    bool SHOW_ONLY_ON_WIN = false;

    Objects rateMeWithStars, rateMeWithoutStars;  ///< the two forms of the popup

    /// Rated or closed: never to be asked again. Stored.
    static bool Rated();
    static void SetRated(bool rated);

    void Init();
    bool CanShowRateMe() const;
    void TryForceRateMeOnNextAttempt();
    void ShowRateMeBoard();
    void HideRateMeBoard();
    void ButtonClose();
    void ButtonLater();
    void ButtonRateUs();
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board) {}

    void OnStart() override;
    void OnDisable() override;

private:
    DESCRIBED;
    engine::Routine ShowWhenDue();

    BoardManager::Board boardToBack = BoardManager::Board::none;
    engine::Ref<BoardManager> boards;  ///< listened to
};
