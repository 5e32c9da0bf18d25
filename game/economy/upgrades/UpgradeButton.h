#pragma once
#include <vector>

#include "engine/scene/SceneEvent.h"

class AnimatedObject;
class ButtonLabels;
class ButtonLevelUpParticle;
class RotateButton;
class UIColorChanger;
class UpgradeButtonAnim;
namespace engine {
class AudioSource;
class Button;
class ParticleSystem;
class UiImage;
class UiText;
}  // namespace engine

/// The play menu's button of one upgrade track. An upgrade model tells it level, price and face and hangs its own
/// handler on the press; the button shows them and celebrates each completed row of lights with coins.
class UpgradeButton : public engine::Component {
public:
    enum class UpgradeButtonTypeEnum : int32_t { NONE = -1, ENGINE, BOOST, COINS };
    /// What a press costs; on the customize faces the level can be lowered too.
    enum class State : int32_t { forCoins, forVideo, customizeForCoins, customizeForVideo };
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Static<engine::Event<UpgradeButtonTypeEnum>> OnButtonActionEvent,
        OnPlayDontEnoughCoinsAnimEvent;

    UpgradeButtonTypeEnum buttonType = UpgradeButtonTypeEnum::NONE;
    engine::Ref<AnimatedObject> dontEnoughCoinsAnim;
    std::vector<engine::Ref<UIColorChanger>> changeColorItems;
    engine::Ref<engine::ParticleSystem> upgradeParticleSystem;
    bool useDirectlyText = false;  ///< the level replaces a localized text, else it is the text's parameter
    engine::Ref<engine::UiText> levelValueTxt, coinValueTxt;
    int myLevelIndex = 0;
    engine::Ref<engine::SceneObject> forCoins, forVideoAd, maxLevelContent;  ///< faces
    engine::Event<> OnButtonAction;
    engine::Ref<engine::Button> button;                      ///< none: on the own object
    std::vector<engine::Ref<engine::UiImage>> buttonImages;  ///< take the pointer while the button can be pressed
    engine::Vector2 notificationPos;                         ///< of the level-up notice
    engine::Ref<RotateButton> rotateButton;
    engine::Ref<AnimatedObject> upgradeAnim;
    engine::Ref<engine::SceneObject> chunksParent, iconsParent;  ///< their children: lights of a row, icon of each row
    Objects chunkLights, icons;
    bool useLvlUpParticlesAlways = false;  ///< without lights
    engine::Ref<ButtonLevelUpParticle> buttonLevelUpParticle;
    engine::Ref<ButtonLabels> buttonLabels;
    engine::Ref<engine::SceneObject> symmetricalButtons, asymmetricalButtons;  ///< layouts of the customize faces
    engine::Ref<engine::AudioSource> overrideAudioEffect, overrideLevelUpAudioEffect;
    engine::SceneEvent<> OnUpgradeAdd;

    State state = State::forCoins;
    int price = 0;
    bool maxUpgrade = false;  ///< the level has reached the cap
    engine::Ref<UpgradeButtonAnim> buttonAnim;

    /// `afterButtonDown`: a press of this button has just bought the level.
    void SetLevel(int level, bool afterButtonDown);
    void SetLevelTxt(int level);
    void SetLevelChunks(int level);
    void SetPrice(int _price);
    void SetState(State _state);
    void SetState(State _state, bool symmetric);
    void SetGray(bool gray, bool itsFromAnimCor);
    void SetButtonInteractable(bool buttonState);
    void PlayDontEnoughCoinsAnim(bool withCoinsManager);
    bool IsUpgradeAnimationCor() const { return isUpgradeAnimationCor; }
    /// Completes the row of lights: pays coins and shows the next icon.
    void ShowUpgradeAnimation();

    void ButtonAction();
    void ButtonInactiveAction() {}
    void ButtonDown() {}
    void ButtonUp() {}
    /// Takes the button off the menu.
    void DisableButton();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    DESCRIBED;
    engine::Button* TheButton();
    bool IsTapOfARow();
    void RefreshChunks(bool afterButtonDown);
    void CollectChunks();
    int IconIndex() const;
    void ShowIcon(int index);
    void PayTierBonus();
    engine::Routine UpgradeAnimationCor();
    void FinishUpgradeAnimation();

    double lastTap = -1;  ///< seconds of real time
    bool isUpgradeAnimationCor = false;
    bool wasInterrupted = false;  ///< the button was hidden during the animation
    engine::RoutineHandle upgradeAnimation;
};
