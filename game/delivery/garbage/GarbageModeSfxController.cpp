/*
 * Picks and plays clips for the moments of trash collecting. OnCreate settles which instance
 * stays, readies the audio source and builds a playable list per collection from its configured
 * clips. PlaySfx then finds the collection by kind, lets Next move its sequence or random memory
 * on, and hands the clip to the one audio source. The sound of a pawn shop find goes another way:
 * PawnShopController supplies clip and volume, and a routine plays them after a delay.
 */
#include "game/delivery/garbage/GarbageModeSfxController.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/core/Enums.h"
#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/garbage/PawnShopController.h"

using namespace engine;

// The clips of one kind

void GarbageModeSfxController::SfxCollection::Prepare() {
    runtimeClips = clips;
    // Empty slots go here, so Next can count and return entries without testing them.
    std::erase_if(runtimeClips, [](const auto& clip) { return !clip; });
    nextClipIndex = 0;
    previousRandomIndex = -1;
}

void GarbageModeSfxController::SfxCollection::Shuffle() {
    // Fisher-Yates: the place `last` swaps with a random one from 0 to `last`, as the upper bound
    // of Range is exclusive.
    for (int last = int(runtimeClips.size()) - 1; last > 0; --last)
        std::swap(runtimeClips[size_t(last)], runtimeClips[size_t(Random::Shared().Range(0, last + 1))]);
    nextClipIndex = 0;
    // The memory is a position, not a clip, so it means nothing once the order has changed.
    previousRandomIndex = -1;
}

AudioClip* GarbageModeSfxController::SfxCollection::Next() {
    const int count = int(runtimeClips.size());
    if (count < 2) return count == 0 ? nullptr : runtimeClips.front().Get();
    if (playbackMode == GarbageModeSfxPlaybackMode::Sequential) {
        const int index = nextClipIndex;
        nextClipIndex = (index + 1) % count;
        return runtimeClips[size_t(index)];
    }
    const bool isFirst = previousRandomIndex < 0;
    int index = Random::Shared().Range(0, isFirst ? count : count - 1);
    // With 4 clips and 1 played last, the draw is 0 to 2: 0 stays, 1 becomes 2 and 2 becomes 3. So
    // 1 cannot come again, and the others are equally likely.
    if (!isFirst && index >= previousRandomIndex) ++index;  // passes over the last one
    previousRandomIndex = index;
    return runtimeClips[size_t(index)];
}

// Set-up

void GarbageModeSfxController::OnCreate() {
    SceneSingleton::OnCreate();
    // A second instance takes its whole object with it and prepares nothing.
    if (instance.Get() != this) return Destroy(Host());
    PrepareAudioSource();
    PrepareForLevelStart();
}

void GarbageModeSfxController::PrepareAudioSource() {
    if (!audioSource) audioSource = Host()->GetOrAdd<AudioSource>();
    audioSource->playOnActivate = false;
    audioSource->spatialBlend = 0;
}

void GarbageModeSfxController::PrepareForLevelStart() {
    for (SfxCollection& collection : sfxCollections) {
        collection.Prepare();
        if (shuffleClipsOnLevelStart) collection.Shuffle();
        // Find returns the first of a kind, so a later duplicate fails this comparison of
        // addresses. It is prepared all the same, but PlaySfx never reaches it.
        if (Find(collection.sfxType) != &collection)
            Log::Warning("GarbageModeSfxController: typ " + NameOf(collection.sfxType) +
                         " został dodany więcej niż raz.");
    }
}

void GarbageModeSfxController::ShuffleAllClips() {
    for (SfxCollection& collection : sfxCollections) collection.Shuffle();
}

GarbageModeSfxController::SfxCollection* GarbageModeSfxController::Find(GarbageModeSfxType sfxType) {
    const auto found = std::ranges::find(sfxCollections, sfxType, &SfxCollection::sfxType);
    return found == sfxCollections.end() ? nullptr : &*found;
}

// Playing

bool GarbageModeSfxController::IsSoundAllowed() {
    return !SfxManager::Instance() || SfxManager::SfxEnabled();
}

void GarbageModeSfxController::PlayClip(AudioClip* clip, float volume) const {
    if (clip && audioSource) audioSource->PlayOnce(clip, Clamp01(volume));
}

void GarbageModeSfxController::PlaySfx(GarbageModeSfxType sfxType) {
    // Tested before Next, so a silenced call does not use up a clip of the sequence.
    if (!IsSoundAllowed()) return;
    if (SfxCollection* collection = Find(sfxType)) return PlayClip(collection->Next(), collection->volume);
    Log::Warning("GarbageModeSfxController: brak konfiguracji dla " + NameOf(sfxType) + ".");
}

void GarbageModeSfxController::PlayPawnShopItemPickupSfxDelayed(const std::string& pawnShopItemId) {
    if (pawnShopItemId.empty()) return;
    const auto* shop = PawnShopController::Instance();
    if (!shop)
        return Log::Warning(
            "GarbageModeSfxController: brak PawnShopController. Nie można odtworzyć dźwięku specjalnego przedmiotu.");
    AudioClip* clip = nullptr;
    float volume = 1;
    if (!shop->TryGetItemPickupSfx(pawnShopItemId, clip, volume))
        return Log::Warning("GarbageModeSfxController: brak Pickup SFX dla Pawn Shop Item Id: " + pawnShopItemId);
    StartRoutine(PlayLater(clip, volume));
}

Routine GarbageModeSfxController::PlayLater(Ref<AudioClip> clip, float volume) {
    if (pawnShopItemPickupSfxDelay > 0) co_await Seconds(pawnShopItemPickupSfxDelay);
    // Asked again after the wait, because effects may have been switched off meanwhile.
    if (IsSoundAllowed()) PlayClip(clip, volume);
}

ENUM(GarbageModeSfxType, TrashPickedUp, TrashThrownIntoTruck, TrashThrownIntoCrusher, JumpedOffTruck, JumpedOntoTruck);
ENUM(GarbageModeSfxPlaybackMode, Random, Sequential);
DESCRIBE(GarbageModeSfxController::SfxCollection) {
    // The runtime list and both indices are left out, since Prepare rebuilds them from `clips`.
    FIELDS(sfxType, playbackMode, volume, clips);
}
DESCRIBE(GarbageModeSfxController, Component) {
    FIELDS(audioSource, shuffleClipsOnLevelStart, sfxCollections, pawnShopItemPickupSfxDelay);
}
