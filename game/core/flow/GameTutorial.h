#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"

class GuiImageAnim;
class GuiRectAnim;

/// Guides a new player through the first three runs: a hand over the frozen game in the first two, the purchase of
/// an engine and a boost upgrade before the third.
class GameTutorial : public engine::Component {
public:
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;
    using Images = std::vector<engine::Ref<GuiImageAnim>>;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Static<bool> IsTutorialOnScene{false};  ///< set by the first tutorial, never cleared
    static inline engine::Static<bool> IsAnyTutorialEnabled{false};
    static inline engine::Static<bool> IsHandTutorialEnabled{false};
    static inline engine::Static<bool> IsSecondTutorialEnabled{false};
    static inline engine::Static<bool> IsThirdTutorialEnabled{false};  ///< waits for the upgrades

    bool setZeroPosAtCreation = true;
    bool handTutorialDisableWhenBoostEnd = false;
    Panels handTutorialAnims;
    Images handTutorialImageAnims;
    bool secondTutorialUseHandAnim = true;
    bool secondTutorialHandDisableWhenBoostEnd = true;
    bool thirdTutorialHandDisableWhenBoostEnd = true;
    Objects thirdTutorialBlockInputs;
    Panels thirdTutorialAnims;
    Images thirdTutorialImageAnims;
    Images thirdTutorialShowWhenEngineUpgrade, thirdTutorialShowWhenBoostUpgrade;
    Objects thirdTutorialEnableForEngineUpgrade, thirdTutorialEnableForBoostUpgrade;  ///< pointers at the buttons

    bool HandTutorialEnable(bool disableOnFirstHit);
    void HandTutorialDisable();
    /// Shows the hand and freezes the game, or goes on.
    void SetHandTutorialAnims(bool state);
    bool SecondTutorialEnable();
    /// False when there is nothing left to teach.
    bool ThirdTutorialEnable();
    void ThirdTutorialUpgradedEngine();
    void ThirdTutorialUpgradedBoost();
    void ThirdTutorialDisable();
    void EngineUpgradeEvent(int level);
    void BoostUpgradeEvent(int level);
    void InitAnims(const Panels& panels);
    void InitAnims(const Images& images);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    DESCRIBED;
    bool IsHandTutorialOver() const;
    void HoldStill();
    bool DoesBoostEndIt() const;
    static void FadeVolume(float target, float rate);
    void InitUpgradeTutorial();
    void StartFirstUpgradedRun();
    void StartGranting();
    void GrantWhatIsMissing();
    void CoinsChanged(uint32_t before, uint32_t now);
    void ListenToUpgrades();
    void StopListeningToUpgrades();

    float savedTimeScale = 1;
    bool handTutorialAnimsState = false;  ///< the hand is shown and the game frozen
    bool handTutorialDisableOnFirstHit = false;
    bool thirdTutorialHandEnabled = false;
    bool wasUpgradedEngine = false, wasUpgradedBoost = false;
};
