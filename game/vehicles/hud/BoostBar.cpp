#include "game/vehicles/hud/BoostBar.h"

#include "engine/ui/UiImage.h"
#include "game/core/ui/AnimatedObject.h"

using namespace engine;

void BoostBar::OnCreate() {
    for (BoostBarAnimation& animation : boostBarAnimations) animation.Init();
}

void BoostBar::BarFillAmount(float fillAmount) {
    barImage->fill = fillAmount;
    if (barImage2) barImage2->fill = fillAmount;
    if (indicatorParent) indicatorParent->SetLocalAngles({0, 0, indicatorCurve.Evaluate(fillAmount)});
    for (BoostBarAnimation& animation : boostBarAnimations) animation.CheckStartAnim(fillAmount);
}

void BoostBarAnimation::Init() {
    for (AnimatedObject* anim : anims)
        if (anim) anim->SetStartPosition();
    ShowObjects(false);
}

void BoostBarAnimation::CheckStartAnim(float boostPercent) {
    if (wasStarted || boostPercent > startOnBoostPercent + 0.0001f) return;
    wasStarted = true;
    ShowObjects(true);
    for (AnimatedObject* anim : anims)
        if (anim) anim->Enable();
}

void BoostBarAnimation::ShowObjects(bool started) const {
    for (SceneObject* object : enableWithAnim)
        if (object) object->SetActive(started);
    for (SceneObject* object : disableWithAnim)
        if (object) object->SetActive(!started);
}

DESCRIBE(BoostBarAnimation) {
    FIELDS(startOnBoostPercent, anims, enableWithAnim, disableWithAnim);
}
DESCRIBE(BoostBar, engine::Component) {
    FIELDS(barImage, barImage2, indicatorParent, indicatorCurve, boostBarAnimations);
}
