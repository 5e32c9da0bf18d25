#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"

class AnimatedObject;
class PlanePassenger;
namespace engine {
class Canvas;
class UiImage;
class UiRect;
class UiText;
}  // namespace engine

/// Shows how a need is served: its icon flies to the passenger, and what he pays flies to the money in the drawer.
class CabinServiceUIFx : public Utils::SceneSingleton<CabinServiceUIFx> {
public:
    engine::Ref<engine::Canvas> rootCanvas;  ///< of the flying things; none: the nearest above
    engine::Ref<engine::UiRect> moneyTarget;
    std::vector<engine::Ref<engine::SceneObject>> moneySteps;  ///< the growing pile
    engine::Ref<engine::UiImage> flyingNeedIconTemplate;
    engine::Ref<engine::UiText> rewardTextTemplate, moneyTotalText;
    int sfxIndexOnTotalMoneyUpdate = 33;
    engine::Ref<AnimatedObject> drawerAnim;
    float needFlyDuration = 0.6f, rewardFlyDuration = 0.6f;  ///< seconds
    engine::Curve flyCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    std::vector<engine::Ref<engine::UiRect>> needButtonsIcon;  ///< by need

    int moneyStepsIndex = 0;
    bool drawerOpened = false;

    void PlayServeNeedAnimation(int needID, engine::UiImage* sourceIcon);
    void UpdateMoneyUI(bool reset);
    void UpdateMoneyTotalText(int totalMoney);
    void SetDrawerOpenState(bool open);

    void OnCreate() override;

private:
    engine::Routine ServeNeed(engine::Ref<PlanePassenger> passenger, int needID,
                              engine::Ref<engine::UiImage> sourceIcon);
    engine::Routine FlyIcon(engine::Ref<engine::UiImage> sourceIcon, engine::Vector3 to, float endScale);
    engine::Routine FlyReward(int reward, engine::Vector3 from);
    engine::Routine ScalePunch(engine::Ref<engine::UiRect> rect, float duration, float overshootScale);
    /// Where flying things hang.
    engine::SceneObject* CanvasObject() const;
};

/// The button of one kind of need; it serves the first passenger who waits for that.
class NeedButtonUI : public engine::Component {
public:
    int needID = 0;
    engine::Ref<engine::UiImage> iconImage;  ///< none: the first picture among the children

    void OnClick();

    void OnCreate() override;
};
