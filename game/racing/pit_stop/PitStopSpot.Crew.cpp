/*
 * Moves one group of the pit crew through its clips: idling, working, pausing or working
 * backwards, and idling again. The spot's routines decide when; the methods here pass the order on
 * to the members found by ForEachWorker. Material and outline go to the renderers that
 * InitRenderers has gathered, so it has to run first, or a group changes its clips only. The sign
 * of a work clip's speed is the shared state: above 0 forwards, 0 paused, below 0 backwards.
 */
#include "game/racing/pit_stop/PitStopSpot.h"
#include "engine/math/Random.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/outline/UniversalOutlineEffect.h"

using namespace engine;
using AnimationParams = PitStopSpot::AnimationParams;

/// Passes each member who is there and, if known, has the work clip.
template <class Call>
void AnimationParams::ForEachWorker(Call call) const {
    for (ClipPlayer* player : animations)
        if (ClipState* work = player ? player->State(pitStopClip) : nullptr) call(*player, *work);
}

// Drops renderers that are gone by now, so the material and the outline effect get valid ones
// only.
static UniversalOutlineEffect::Renderers Living(const Refs<Renderer>& renderers) {
    UniversalOutlineEffect::Renderers living;
    for (Renderer* renderer : renderers)
        if (renderer) living.push_back(renderer);
    return living;
}

// Clears first, so a second call gathers no renderer twice; hidden parts count as well, as they
// may be shown later.
void AnimationParams::InitRenderers() {
    renderers.clear();
    for (ClipPlayer* player : animations)
        if (player)
            for (Renderer* renderer : player->AllBelow<Renderer>(Inactive::Include)) renderers.emplace_back(renderer);
}

void AnimationParams::TryIdleAnimations() const {
    for (ClipPlayer* player : animations) {
        ClipState* idle = player && !idleClip.empty() ? player->State(idleClip) : nullptr;
        if (!idle) continue;
        idle->speed = idleClipSpeed;
        // A random start within the clip keeps members with the same idle clip from moving in
        // step.
        idle->SetNormalizedTime(Random::Shared().Value());
        player->CrossFade(idleClip, 0.5f);
    }
}

// A delay needs a spot to run the routine; without one, or with at most a millisecond, work begins
// at once. The routine gets a name so that the release can stop the delayed starts by it.
void AnimationParams::EnableAnimations(PitStopSpot* spot, Material* outlineMaterial, bool playClickSound) const {
    if (spot && startDelay > 0.001f)
        spot->StartRoutine(StartLater(outlineMaterial, playClickSound), PitStopSpot::StartLaterName);
    else
        StartAnimations(outlineMaterial, playClickSound);
}

/// The group belongs to the spot that runs this.
Routine AnimationParams::StartLater(Ref<Material> outlineMaterial, bool playClickSound) const {
    co_await RealSeconds(startDelay);
    StartAnimations(outlineMaterial, playClickSound);
}

void AnimationParams::StartAnimations(Material* outlineMaterial, bool playClickSound) const {
    if (playClickSound && soundClick) soundClick->InvokePlaySfx();
    ForEachWorker([&](ClipPlayer& player, ClipState& work) {
        // Needed at every start: a group that worked backwards last time has left a negative speed
        // behind.
        work.speed = pitStopClipSpeed;
        if (player.IsPlaying())
            player.CrossFade(pitStopClip, 0.5f);
        else
            player.Play(pitStopClip);
    });
    // Without a material the members keep what they wear and get no outline, as in the groups that
    // start by themselves.
    if (!outlineMaterial) return;
    const auto living = Living(renderers);
    for (Renderer* renderer : living) renderer->SetMaterial(outlineMaterial);
    if (auto* outlines = UniversalOutlineEffect::Instance()) outlines->RegisterRenderers(living);
}

void AnimationParams::RevertCrewMaterial(Material* material) const {
    if (!material) return;
    const auto living = Living(renderers);
    for (Renderer* renderer : living) renderer->SetMaterial(material);
    if (UniversalOutlineEffect::IsInitialized()) UniversalOutlineEffect::Instance()->UnregisterRenderers(living);
}

// Takes a paused clip on from where it stood by giving its speed back; a member who does something
// else is blended into the work clip.
void AnimationParams::ResumeAnimations() const {
    if (useRevertAtEnd) return;
    if (soundClick && !soundClick->IsPlaying()) soundClick->InvokePlaySfx();
    ForEachWorker([&](ClipPlayer& player, ClipState& work) {
        if (player.IsPlaying(pitStopClip))
            work.speed = pitStopClipSpeed;
        else
            player.CrossFade(pitStopClip, 0.1f);
    });
}

void AnimationParams::PauseOrRevertAnimations() const {
    if (useRevertAtEnd) {
        CheckIfNeedRevert();
        return;
    }
    if (soundClick && soundClick->IsPlaying()) soundClick->StopSfx();
    ForEachWorker([&](ClipPlayer& player, ClipState& work) {
        // The clip stays the current one at speed 0, which is how ResumeAnimations recognises it.
        if (player.IsPlaying(pitStopClip)) work.speed = 0;
    });
}

// The time returned is that of the whole clip, whatever point was reached: 6 seconds at speed 3
// give 2. It is thus the longest that the way back can take from within the clip.
float AnimationParams::CheckIfNeedRevert() const {
    float longest = 0;
    if (!useRevertAtEnd) return longest;
    ForEachWorker([&](ClipPlayer& player, ClipState& work) {
        // A clip that no longer plays counts as finished and goes back from its end. The point is
        // read before Play and set after it, so the restart can't lose it.
        const float reached = player.IsPlaying(pitStopClip) ? work.NormalizedTime() : 1;
        player.Play(pitStopClip);
        work.speed = -std::fabs(work.speed);  // may be asked for twice
        work.SetNormalizedTime(reached);
        longest = std::max(longest, work.Length() / std::fabs(work.speed));
    });
    return longest;
}

// Paused and backward clips don't count, since their speed isn't above 0.
bool AnimationParams::IsAnimPlaying(float acceptPercentage) const {
    bool isWorking = false;
    ForEachWorker([&](ClipPlayer& player, const ClipState& work) {
        isWorking |= player.IsPlaying(pitStopClip) && work.speed > 0 && work.NormalizedTime() <= acceptPercentage;
    });
    return isWorking;
}

// Takes the name by value to cut it: "Truck(Clone)(Clone)" becomes "Truck", while "Truck(Clone) 2"
// stays as it is because the mark isn't at the end. An empty name never matches.
Material* PitStopSpot::MaterialCrew::MaterialToReplace(std::string vehicleName) const {
    constexpr std::string_view CopyMark = "(Clone)";
    if (vehicleName.ends_with(CopyMark))
        for (size_t at; (at = vehicleName.find(CopyMark)) != std::string::npos;) vehicleName.erase(at, CopyMark.size());
    return std::ranges::count(forVehicles, vehicleName) && !vehicleName.empty() ? material.Get() : nullptr;
}

DESCRIBE(PitStopSpot::AnimationParams) {
    FIELDS(pitStopClip, pitStopClipSpeed, idleClip, idleClipSpeed, startDelay, useRevertAtEnd, soundClick, animations);
}
DESCRIBE(PitStopSpot::MaterialCrew) {
    FIELDS(material, forVehicles);
}
