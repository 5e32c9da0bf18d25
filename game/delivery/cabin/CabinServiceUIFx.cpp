/*
 * Animates the serving of a need and the money it brings. A tap on a NeedButtonUI goes to
 * PlayServeNeedAnimation, which picks the passenger and starts ServeNeed; that flies the icon,
 * lets CabinServiceManager resolve the need and then flies the reward to the drawer. The coins are
 * therefore paid when the icon lands, not at the tap. Objects can vanish while a routine waits, so
 * the flights hold Refs and test them again after each frame.
 */
#include "game/delivery/cabin/CabinServiceUIFx.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/cabin/PlanePassenger.h"

using namespace engine;

void CabinServiceUIFx::OnCreate() {
    SceneSingleton::OnCreate();
    // A second instance removes its whole object and leaves the first in charge.
    if (Instance() != this) return Destroy(Host());
    if (!rootCanvas) rootCanvas = Canvas::Above(Host());
}

// Serving

void CabinServiceUIFx::PlayServeNeedAnimation(int needID, UiImage* sourceIcon) {
    if (!sourceIcon) return Log::Warning("[CabinServiceUIFx] Brak sourceIcon");
    auto* service = CabinServiceManager::Instance();
    if (!service) return;
    // A lesson holds the game, and the thing would not fly.
    if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->CloseCabinServicesTutorial();
    if (PlanePassenger* passenger = service->GetPassengerByNeedID(needID)) {
        // Marks the need as being served while the icon is in the air; ShowNeedUI and HideNeedUI
        // clear the mark.
        passenger->needPending = true;
        StartRoutine(ServeNeed(passenger, needID, sourceIcon));
        return;
    }
    Log::Warning("[CabinServiceUIFx] Brak pasażera z tą potrzebą, robimy fallback (bez animacji).");
    service->TryResolveNeed(needID);
}

Routine CabinServiceUIFx::ServeNeed(Ref<PlanePassenger> passenger, int needID, Ref<UiImage> sourceIcon) {
    // Position and scale are read before the first wait, so the plain pointer is not used after
    // it. Both flights keep to this spot even if the passenger goes away.
    const SceneObject* goal = passenger->currentNeedIcon ? passenger->currentNeedIcon->Host() : passenger->Host();
    const Vector3 target = goal->Position();
    const float endScale = goal->WorldScale().x;
    // Started without waiting for it, so the button's icon springs back while the copy is flying.
    if (needID < int(needButtonsIcon.size())) StartRoutine(ScalePunch(needButtonsIcon[size_t(needID)], 0.2f, 1.2f));
    // Without a template there is no flight, and the need is resolved at once.
    if (flyingNeedIconTemplate) co_await FlyIcon(sourceIcon, target, endScale);
    if (!passenger || !passenger->hasNeed) co_return;  // served by another tap, or the next leg has begun
    const int reward = passenger->rewardForCurrentNeed;
    if (auto* service = CabinServiceManager::Instance()) service->ResolveNeed(passenger);
    if (rewardTextTemplate && moneyTarget) co_await FlyReward(reward, target);
}

Routine CabinServiceUIFx::FlyIcon(Ref<UiImage> sourceIcon, Vector3 to, float endScale) {
    constexpr float arcHeight = 80, peakScale = 2.33f;
    const Vector3 from = sourceIcon->Position();
    const Ref<UiImage> icon = Copy(flyingNeedIconTemplate, CanvasObject());
    icon->sprite = sourceIcon->sprite;
    icon->keepAspect = true;
    icon->Host()->SetActive(true);
    for (float time = 0; time < needFlyDuration && icon; time += Clock::FrameTime()) {
        const float share = time / needFlyDuration;
        // The arc is 0 at both ends and highest in the middle: 4 * 80 * 0.5 * 0.5 = 80 at half
        // time, 60 at a quarter. It follows plain time, while flyCurve shapes only the way between
        // the ends.
        const Vector3 arc = Vector3::Up * (4 * arcHeight * share * (1 - share));
        // Grows from 1 to peakScale in the first half, then shrinks to the size of the icon in the
        // bubble.
        const float scale = share < 0.5f ? Lerp(1, peakScale, 2 * share) : Lerp(peakScale, endScale, 2 * share - 1);
        icon->SetPosition(Lerp(from, to, flyCurve.Evaluate(share)) + arc);
        icon->Host()->SetLocalScale(Vector3::One * scale);
        co_await NextFrame();
    }
    if (icon) Destroy(icon->Host());
}

Routine CabinServiceUIFx::FlyReward(int reward, Vector3 from) {
    const Ref<UiText> text = Copy(rewardTextTemplate, CanvasObject());
    text->SetText("+$" + std::to_string(reward));
    text->Host()->SetActive(true);
    const Ref<UiGroup> group = text->Host()->GetOrAdd<UiGroup>();
    SetDrawerOpenState(true);
    for (float time = 0; time < rewardFlyDuration && text && moneyTarget; time += Clock::FrameTime()) {
        const float share = time / rewardFlyDuration;
        text->SetPosition(Lerp(from, moneyTarget->Position(), flyCurve.Evaluate(share)));
        // Opaque for the first half, then fading: 0.5 at three quarters of the time.
        group->alpha = Clamp01(2 * (1 - share));
        co_await NextFrame();
    }
    constexpr int fullDrawer = 11;
    // Tested before UpdateMoneyUI raises the index: up to 11 the drawer closes after the reward,
    // from 12 on it stays open until FlightStart closes it with a reset.
    if (moneyStepsIndex <= fullDrawer) SetDrawerOpenState(false);
    UpdateMoneyUI(false);
    if (text) Destroy(text->Host());
}

SceneObject* CabinServiceUIFx::CanvasObject() const {
    return rootCanvas ? rootCanvas->Host() : Host();
}

// Shrinks the icon to nothing, waits a random moment, then lets it spring back. With 0.2 seconds
// and an overshoot of 1.2 the scale is 0.6 after 0.05 seconds, 1.2 after 0.1 and 1.1 after 0.15.
Routine CabinServiceUIFx::ScalePunch(Ref<UiRect> rect, float duration, float overshootScale) {
    if (!rect) co_return;
    rect->Host()->SetLocalScale({});
    co_await RealSeconds(Random::Shared().Range(0.5f, 0.8f));
    for (float time = 0; time < duration && rect; time += Clock::FrameTime()) {
        const float share = 2 * time / duration;
        const float scale = share < 1 ? Lerp(0, overshootScale, share) : Lerp(overshootScale, 1, share - 1);
        rect->Host()->SetLocalScale(Vector3::One * scale);
        co_await NextFrame();
    }
    // The loop ends just short of the full time, so the exact size is set here.
    if (rect) rect->Host()->SetLocalScale(Vector3::One);
}

// The money

void CabinServiceUIFx::UpdateMoneyUI(bool reset) {
    if (reset) moneyStepsIndex = 0;
    for (int i = 0; i < int(moneySteps.size()); ++i)
        if (SceneObject* money = moneySteps[size_t(i)]) money->SetActive(i < moneyStepsIndex);
    if (!reset) ++moneyStepsIndex;
}

void CabinServiceUIFx::UpdateMoneyTotalText(int totalMoney) {
    if (moneyTotalText) moneyTotalText->SetText(totalMoney == 0 ? "" : "$" + std::to_string(totalMoney));
    if (totalMoney > 0) PlaySfx(SfxManager::ClipType(sfxIndexOnTotalMoneyUpdate));
}

void CabinServiceUIFx::SetDrawerOpenState(bool open) {
    // Asking for the state it already has must not replay the animation.
    if (!drawerAnim || drawerOpened == open) return;
    drawerOpened = open;
    open ? drawerAnim->Enable() : drawerAnim->EnableRewers();
}

// The buttons

void NeedButtonUI::OnCreate() {
    // An icon set in the scene wins; otherwise the first child with a picture gives it, even a
    // hidden one.
    for (const SceneObject* child : Host()->Children())
        if (!iconImage) iconImage = child->Below<UiImage>(Inactive::Include);
}

// If no icon was found, PlayServeNeedAnimation only logs a warning and nothing is served.
void NeedButtonUI::OnClick() {
    if (auto* effects = CabinServiceUIFx::Instance())
        effects->PlayServeNeedAnimation(needID, iconImage);
    else
        Log::Error("[NeedButtonUI] Brak CabinServiceUIFx w scenie!");
}

DESCRIBE(CabinServiceUIFx, Component) {
    FIELDS(rootCanvas, moneyTarget, moneySteps, flyingNeedIconTemplate, rewardTextTemplate, moneyTotalText,
           sfxIndexOnTotalMoneyUpdate, drawerAnim, needFlyDuration, rewardFlyDuration, flyCurve, needButtonsIcon);
}
DESCRIBE(NeedButtonUI, Component) {
    FIELDS(needID, iconImage);
    OPERATIONS(OnClick);
}
