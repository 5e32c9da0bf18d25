/*
 * Takes a spot through its cycle: reserved, used, released, free. PreparePitStopWheels dresses the
 * crew for the vehicle and borrows its wheels, EnableSlot stops the racer and starts the crew's
 * work, and ReleaseSlot runs the way back until DoReleaseSlot lets the racer go. The two handlers
 * tell the caller when the work and the release are done. The highlight works on a copy of the
 * crew's material that belongs to the spot, so pulsing it leaves the shared material alone.
 */
#include "game/racing/pit_stop/PitStopSpot.h"

#include "engine/device/Device.h"
#include "game/core/flow/GameManager.h"
#include "game/core/outline/UniversalOutlineEffect.h"
#include "game/core/picture/QualityManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/utils/Extensions.h"
#include "game/racing/pit_stop/PitStopBoard.h"
#include "game/racing/pit_stop/PitStopWheel.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

static constexpr const char* OutlineSwitch = "_OutlineEnabled";
static constexpr const char* TintKeyword = "USE_TINT";

void PitStopSpot::OnCreate() {
    for (auto* wheel : AllBelow<PitStopWheel>()) pitStopWheels.emplace_back(wheel);
    for (auto* renderer : AllBelow<Renderer>(Inactive::Include)) renderers.emplace_back(renderer);
    // The shared materials go without outline; HighlightByTint decides about it on the copy.
    for (const MaterialCrew& crew : materialCrews)
        if (crew.material) crew.material->SetFloat(OutlineSwitch, 0);
    if (defaultCrewMaterial) {
        ChooseCrewMaterial(defaultCrewMaterial);
        defaultCrewMaterial->SetFloat(OutlineSwitch, 0);
    }
    SetHighlightObjects(false);
    for (const AnimationParams& group : DefaultStartAnimations) group.TryIdleAnimations();
    // Only these groups gather renderers, so only they can wear the outline material.
    for (AnimationParams& group : OnClickAnimations) {
        group.InitRenderers();
        group.TryIdleAnimations();
    }
}

void PitStopSpot::Init(int index) {
    slotIndex = index;
    // The board is set up once for the lane, from the groups and the mode of spot 0.
    auto* popup = index == 0 ? PitStopBoard::Instance() : nullptr;
    if (popup) popup->InitPopup(clikAnimationsCount(), useHoldForTime);
}

void PitStopSpot::SetHighlightObjects(bool on) const {
    SetAllActive(highlightsWhenPrepare, on);
}

// Reservation

void PitStopSpot::PreparePitStopWheels(BaseAnimController& racer) {
    isProbablyUsed = true;
    if (racer.itsPlayer()) SetHighlightObjects(true);
    // The spot is reserved by now even if there is nothing to dress. The outline copy exists only
    // if OnCreate had a default material, which the fallback below relies on.
    if (materialCrews.empty() || !currentCrewOutlineMaterial) return;
    for (PitStopWheel* wheel : pitStopWheels)
        if (wheel) wheel->Init(&racer, false);
    Material* material = GetCrewMaterial(racer.playerObjectName);
    ChooseCrewMaterial(material ? material : defaultCrewMaterial.Get());
    DressCrew(currentCrewMaterial);
    // Has to follow ChooseCrewMaterial, which has just replaced the copy that this sets up.
    HighlightByTint(IsTintWanted());
    if (UniversalOutlineEffect::IsInitialized()) UniversalOutlineEffect::Instance()->OnOutlineEnabledChanged();
}

// Gives up a reservation before the racer has stopped; after a stop DoReleaseSlot clears the state
// instead.
void PitStopSpot::RevertPitStopWheels(BaseAnimController& racer) {
    isProbablyUsed = false;
    if (racer.itsPlayer()) SetHighlightObjects(false);
    if (!currentCrewOutlineMaterial) return;
    for (PitStopWheel* wheel : pitStopWheels)
        if (wheel) wheel->RevertPlayerWheel(false);
    DressCrew(defaultCrewMaterial);
}

// The first entry that names the vehicle wins, so the order of materialCrews matters.
Material* PitStopSpot::GetCrewMaterial(const std::string& vehicleName) const {
    for (const MaterialCrew& crew : materialCrews)
        if (Material* material = crew.MaterialToReplace(vehicleName)) return material;
    return nullptr;
}

// Needs a material, as it is copied right away. The spot owns the copy and destroys the former
// one, or each reservation would leave one behind.
void PitStopSpot::ChooseCrewMaterial(Material* material) {
    currentCrewMaterial = material;
    Destroy(currentCrewOutlineMaterial);
    currentCrewOutlineMaterial = Make<Material>(*material);
    currentCrewOutlineMaterial->name = material->name + "_Outline";
}

void PitStopSpot::DressCrew(Material* material) const {
    for (Renderer* renderer : renderers)
        if (renderer) renderer->SetMaterial(material);
}

// Highlight

bool PitStopSpot::IsTintWanted() const {
    return useTintInsteadOutline || !QualityManager::HqEnabledStatic;
}

void PitStopSpot::HighlightByTint(bool on) const {
    // Tint and outline exclude each other: the keyword goes on as the outline goes off.
    if (on)
        currentCrewOutlineMaterial->EnableKeyword(TintKeyword);
    else
        currentCrewOutlineMaterial->DisableKeyword(TintKeyword);
    currentCrewOutlineMaterial->SetFloat(OutlineSwitch, on ? 0 : 1);
}

// Has no end of its own: it runs until the release stops it or the copy is gone, which is why the
// loop checks the material in each frame.
Routine PitStopSpot::AnimateOutlineFade() {
    if (!currentCrewOutlineMaterial) co_return;
    // Android gets the tint in any case, so the choice made at the reservation is set again here.
    const bool isTinted = IsTintWanted() || Device::facts.platform == Platform::Android;
    HighlightByTint(isTinted);
    Color tint = Extensions::GetTint(*currentCrewOutlineMaterial);
    for (float time = 0; currentCrewOutlineMaterial; time += Clock::FrameTime()) {
        // Maps the sine from -1..1 to 0..1, starting at 0.5. At a speed of 5 one pulse takes about
        // 1.26 seconds; with a tint range of 0.3 to 0.7 the alpha starts at 0.5.
        outlineCurrentFade = (std::sin(time * outlineAnimSpeed) + 1) / 2;
        if (isTinted) {
            tint.a = Lerp(tintRangeMinMax.x, tintRangeMinMax.y, outlineCurrentFade);
            Extensions::SetTint(*currentCrewOutlineMaterial, tint);
        } else {
            currentCrewOutlineMaterial->SetFloat("_OutlineFade", outlineCurrentFade);
        }
        co_await NextFrame();
    }
}

// The stop

BaseAnimController* PitStopSpot::SlotPlayer() const {
    return slotPlayer;
}

void PitStopSpot::EnableSlot(BaseAnimController& racer, SpotHandler onStartRelease) {
    isUsed = isProbablyUsed = true;
    slotPlayer = &racer;
    isPlayers = racer.itsPlayer();
    const bool hasOwnSound = isPlayers && pitStopSoundSpeedMultiplier > 0;
    if (hasOwnSound) {
        // Kept before it is overwritten; DoReleaseSlot puts it back.
        playerPitStopSpeedFactorDefault = racer.pitStopSpeedFactor;
        racer.pitStopSpeedFactor = pitStopSoundSpeedMultiplier;
    }
    if (isPlayers) SetHighlightObjects(true);
    racer.StartPitStop(Position(), hasOwnSound);
    startReleaseSlotEvent = std::move(onStartRelease);
    auto* popup = isPlayers && GameManager::inGameplay ? PitStopBoard::Instance() : nullptr;
    if (popup) popup->ShowPopup();
    // Comes last, as the routine reads isPlayers and ends by calling the handler stored above.
    input = StartRoutine(WaitForPlayerInput());
}

void PitStopSpot::ReleaseSlot(SpotHandler onEndRelease) {
    if (release.IsRunning()) return;  // the player's release lets all go who stand ahead, also who is leaving already
    // The release may come before the crew is done; the work then ends here and its handler is
    // dropped, so it can't ask for a second release.
    StopRoutine(input);
    startReleaseSlotEvent = {};
    endReleaseSlotEvent = std::move(onEndRelease);
    release = StartRoutine(WaitForRelease());
}

// With a longest way back of 2 seconds the board hides after 1, the crew's material returns after
// 2, and groups still working forwards get up to 2 more. If no group goes backwards, those times
// are 0 and the racer hardly waits.
Routine PitStopSpot::WaitForRelease() {
    StopRoutine(StartLaterName);  // whoever hasn't begun has nothing left to do
    float revertTime = 0;
    for (const auto* groups : {&DefaultStartAnimations, &OnClickAnimations})
        for (const AnimationParams& group : *groups) revertTime = std::max(revertTime, group.CheckIfNeedRevert());

    co_await RealSeconds(revertTime / 2);
    auto* popup = isPlayers ? PitStopBoard::Instance() : nullptr;
    if (popup) popup->HidePopup();
    co_await RealSeconds(revertTime / 2);
    // While the screen was held all of them were highlighted, also an opponent's.
    for (const AnimationParams& group : OnClickAnimations) group.RevertCrewMaterial(currentCrewMaterial);
    if (isPlayers) StopRoutine(pulse);

    // The limit keeps a clip that never gets past the share in IsCrewWorking from holding the
    // racer for good.
    const double deadline = Clock::Time() + revertTime;
    while (IsCrewWorking() && Clock::Time() <= deadline) co_await NextFrame();
    for (const auto* groups : {&DefaultStartAnimations, &OnClickAnimations})
        for (const AnimationParams& group : *groups) group.TryIdleAnimations();
    DoReleaseSlot();
}

bool PitStopSpot::IsCrewWorking() const {
    // The last tenth of a clip doesn't hold the racer up.
    const auto isWorking = [](const AnimationParams& group) { return group.IsAnimPlaying(0.9f); };
    return std::ranges::any_of(DefaultStartAnimations, isWorking) || std::ranges::any_of(OnClickAnimations, isWorking);
}

void PitStopSpot::DoReleaseSlot() {
    for (PitStopWheel* wheel : pitStopWheels)  // the crew may have been stopped between the old and the new ones
        if (wheel) wheel->SwitchWheelInObjects();
    if (isPlayers) SetHighlightObjects(false);
    // The flags are cleared before the handler runs, so it sees the spot as free, while SlotPlayer
    // and itsPlayer still tell who stood there.
    isUsed = isProbablyUsed = false;
    std::exchange(endReleaseSlotEvent, {})(this);
    // Worked out before isPlayers is cleared, since it depends on it.
    const bool hadOwnSound = isPlayers && pitStopSoundSpeedMultiplier > 0 && playerPitStopSpeedFactorDefault > 0;
    isPlayers = false;
    if (!slotPlayer) return;
    // The racer has its own factor back before EndPitStop runs.
    if (hadOwnSound) slotPlayer->pitStopSpeedFactor = playerPitStopSpeedFactorDefault;
    slotPlayer->EndPitStop();
    slotPlayer = nullptr;
}

DESCRIBE(PitStopSpot, GameplayAnimPositioner) {
    FIELDS(DefaultStartAnimations, OnClickAnimations, useHoldForTime, holdForTime, releaseTimeFactor, outlineAnimSpeed,
           useTintInsteadOutline, tintRangeMinMax, defaultCrewMaterial, materialCrews, highlightsWhenPrepare,
           pitStopSoundSpeedMultiplier);
}
