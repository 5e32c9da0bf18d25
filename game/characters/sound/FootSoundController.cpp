/*
 * Plays step sounds and ground loops through a small set of sources. On each update the animation
 * events report foot contacts, which lead to PlayFootSound, while sounds already playing can be
 * eased towards factors taken from the racer's speed. Clips for special ground go before the
 * default ones, and while a custom loop plays no single steps are added. SetCustomClips and
 * ClearCustomClip change the ground; both stop the old loops before the list that knows them is
 * replaced or cleared.
 */
#include "game/characters/sound/FootSoundController.h"

#include "engine/animation/ClipPlayer.h"
#include "game/core/flow/GameManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void FootSoundController::OnCreate() {
    SceneSingleton::OnCreate();
    anim = Get<ClipPlayer>();
    for (int i = 0; i < sourceCount; ++i) {
        auto* source = Host()->Add<AudioSource>();
        source->playOnActivate = false;
        sources.emplace_back(source);
    }
    bool hasTimes = false;
    // The |= runs Init for every event, even after one has returned true, because Init also adds
    // the source for the event's extra sound.
    for (FootAnimEvent& event : animEvents) hasTimes |= event.Init(*Host());
    if (!anim || !hasTimes) SetEnabled(false);
}

void FootSoundController::OnUpdate() {
    const auto* racer = GameplayAnimController::Instance();
    const float speed = racer ? racer->gameplayAnimSpeedFromZeroUnclampedFactor01 : 0;
    // With the default curves a speed of 0.2 gives factors of 0.7, and in FootClip's default range
    // that is a pitch of 0.85 + 0.7 * 0.3 = 1.06.
    const Factors bySpeed{volumeFactorByGameplaySpeed.Evaluate(speed), pitchFactorByGameplaySpeed.Evaluate(speed)};
    const bool isInJump = racer && racer->isInGameJumpActive;

    Factors onRoad;
    if (useDynamicVolumeAndPitch) {
        // Without a racer, without its animation or in a jump the factors stay 0, so the playing
        // sounds sink towards silence.
        if (racer && racer->isPlayingAnim && !isInJump) onRoad = bySpeed;
        Ease(defaultFootClips, onRoad);
        Ease(usedCustomFootClips, onRoad);
    }
    for (FootAnimEvent& event : animEvents) {
        if (event.Update(*anim, globalVolumeMultiplier, globalPitchMultiplier)) {
            if (!useDynamicVolumeAndPitch || !isInJump) PlayFootSound();  // it would be over before it is eased down
            continue;
        }
        // An extra sound with customAnimIgnoreJumpMute follows the speed in a jump and fades
        // outside of it.
        const Factors inJump = isInJump ? bySpeed : Factors();
        const Factors& factors = event.customAnimIgnoreJumpMute ? inJump : onRoad;
        event.UpdateCustomClip(*anim, factors.volume, factors.pitch, globalVolumeMultiplier, globalPitchMultiplier);
    }
}

// Each pass closes a share of the gap: where one pass closes 0.1 of it, the two for a loop close 1
// - 0.9 * 0.9 = 0.19.
void FootSoundController::Ease(const std::vector<FootClip>& clips, const Factors& factors) const {
    for (const FootClip& clip : clips)
        for (int step = clip.loop ? 2 : 1; step > 0; --step) {  // loops follow twice as fast
            clip.UpdateVolume(factors.volume, globalVolumeMultiplier);
            clip.UpdatePitch(factors.pitch, globalPitchMultiplier);
        }
}

// Steps

AudioSource* FootSoundController::AvailableSource() const {
    for (AudioSource* source : sources)
        if (!source->IsPlaying()) return source;
    // CanPlayClip refuses a null source, so with all sources busy a new step is dropped instead of
    // cutting off a playing one.
    return nullptr;
}

void FootSoundController::PlayFootSound() {
    if (!GameManager::inGameplay) return;
    const bool isGroundLooping = IsAnyClipLooping(usedCustomFootClips, true);
    // Custom clips that can't play, as with an empty list or a volume of 0, leave the step to the
    // default ones.
    if (!isGroundLooping && PlayOneOf(usedCustomFootClips)) return;
    if (!isGroundLooping && !IsAnyClipLooping(defaultFootClips, true)) PlayOneOf(defaultFootClips);
}

bool FootSoundController::PlayOneOf(std::vector<FootClip>& clips) {
    if (clips.empty()) return false;
    FootClip& clip = clips[Random::Shared().Range(0, int(clips.size()))];
    return clip.PlayClip(AvailableSource(), globalVolumeMultiplier, globalPitchMultiplier);
}

// Loops

bool FootSoundController::IsAnyClipLooping(const std::vector<FootClip>& clips, bool andIsPlaying) {
    return std::ranges::any_of(clips,
                               [&](const FootClip& clip) { return clip.loop && (!andIsPlaying || clip.IsPlaying()); });
}

void FootSoundController::StopLoopingSounds(std::vector<FootClip>& clips) {
    for (FootClip& clip : clips)
        if (clip.loop) clip.StopClip();
}

void FootSoundController::PlayFootSoundLoop(bool revertToDefault) {
    if (!GameManager::inGameplay) return;
    AudioSource* source = AvailableSource();
    if (revertToDefault || !ChangeLoop(usedCustomFootClips, source)) ChangeLoop(defaultFootClips, source);
}

bool FootSoundController::ChangeLoop(std::vector<FootClip>& clips, AudioSource* source) {
    std::vector<FootClip*> loops;
    for (FootClip& clip : clips)
        if (clip.loop) loops.push_back(&clip);
    if (loops.empty()) return false;

    FootClip& pick = **Quorvane::PickRandom(loops);
    // While nothing of this list loops, a pick that can't play ends the change here, before the
    // loops now heard are stopped.
    if (!IsAnyClipLooping(clips, true) && !pick.CanPlayClip(source)) return false;
    if (&clips == &defaultFootClips || !pick.playAlongWithDefault) StopLoopingSounds(defaultFootClips);
    StopLoopingSounds(usedCustomFootClips);
    return pick.PlayClip(source, globalVolumeMultiplier, globalPitchMultiplier);
}

// Ground

void FootSoundController::SetCustomClips(const CustomFootClip& set) {
    // Ground already in use is ignored, so entering a second volume of the same kind doesn't
    // restart its loop.
    if (set.footTypeSound == FootTypeEnum::NONE || set.footTypeSound == usedCustomFootType) return;
    StopLoopingSounds(usedCustomFootClips);  // nobody could stop them once they are replaced
    const auto own = std::ranges::find(customFootClips, set.footTypeSound, &CustomFootClip::footTypeSound);
    usedCustomFootType = set.footTypeSound;
    usedCustomFootClips = own != customFootClips.end() ? own->clips : set.clips;
    PlayFootSoundLoop(false);
}

void FootSoundController::ClearCustomClip() {
    // Stopping first also frees a source that AvailableSource can then hand to the default loop.
    StopLoopingSounds(usedCustomFootClips);
    PlayFootSoundLoop(true);
    usedCustomFootType = FootTypeEnum::NONE;
    usedCustomFootClips.clear();
}

// For the level's author

void FootSoundController::EDITOR_AddEventTime(const std::string& clipName, float time) {
    auto event = std::ranges::find(animEvents, clipName, &FootAnimEvent::clipName);
    if (event == animEvents.end()) {
        // Inserting may move the vector's storage, so the returned iterator has to replace the old
        // one.
        event = animEvents.emplace(event);
        event->clipName = clipName;
    }
    event->AddEventTime(time);
}

void FootSoundController::EDITOR_ClearEventTimes(const std::string& clipName) {
    const auto event = std::ranges::find(animEvents, clipName, &FootAnimEvent::clipName);
    if (event != animEvents.end()) event->ClearEventTimes();
}

DESCRIBE(FootSoundController, Component) {
    FIELDS(animEvents, sourceCount, globalVolumeMultiplier, globalPitchMultiplier, useDynamicVolumeAndPitch,
           volumeFactorByGameplaySpeed, pitchFactorByGameplaySpeed, defaultFootClips, customFootClips);
    OPERATIONS(EDITOR_AddEventTime, EDITOR_ClearEventTimes);
}
