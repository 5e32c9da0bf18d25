#pragma once
#include <functional>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class UIParticleMover;
namespace engine {
class UiRect;
}

/// Lets the coins that a button of a result page has paid fly into the purse before the page goes.
class CoinFlight : public Utils::SceneSingleton<CoinFlight> {
public:
    float duration = 0.9f;  ///< seconds of real time that the page stays
    engine::Ref<UIParticleMover> coins;
    std::vector<engine::Ref<engine::SceneObject>> buttons;  ///< the coins come from the first that is shown
    engine::Ref<engine::SceneObject> inputBlocker;          ///< takes the taps meanwhile

    /// Not without a button on the screen, nor while the game is halted.
    void Begin();
    /// Leaves the page after the flight, or at once when nothing flies.
    static void Then(std::function<void()> leave);

private:
    engine::Routine Fly();

    bool isFlying = false;
    std::function<void()> leavePage;
};
