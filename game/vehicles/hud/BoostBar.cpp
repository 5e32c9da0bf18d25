/*
 * Spreads one fill value over the bars, the needle and the low-boost effects, each of which
 * decides for itself whether to start.
 */
#include "game/vehicles/hud/BoostBar.h"

#include "engine/ui/UiImage.h"

using namespace engine;

void BoostBar::OnCreate() {
    SceneSingleton::OnCreate();
    for (BoostBarAnimation& animation : boostBarAnimations) animation.Init();
}

void BoostBar::BarFillAmount(float fillAmount) {
    barImage->fill = fillAmount;
    if (barImage2) barImage2->fill = fillAmount;
    // With the default curve a half-full boost turns the needle to 90 degrees.
    if (indicatorParent) indicatorParent->SetLocalAngles({0, 0, indicatorCurve.Evaluate(fillAmount)});
    for (BoostBarAnimation& animation : boostBarAnimations) animation.CheckStartAnim(fillAmount);
}

DESCRIBE(BoostBar, engine::Component) {
    FIELDS(barImage, barImage2, indicatorParent, indicatorCurve, boostBarAnimations);
}
