/*
 * Builds the road of a level out of inactive templates. GenerateChunks removes the old copies,
 * keeps the templates the player has a fitting vehicle for, picks one for a new vehicle, draws the
 * level's set and lines up copies end to end. AvailableChunks changes its meaning on the way:
 * first it holds all candidates, after DrawTemplates only the chosen ones. The best vehicles are
 * drawn on the templates before any copying.
 */
#include "game/racing/match/ChunkTypeController.h"
#include "engine/text/Format.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkFinish.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void ChunkTypeController::SetUp() {
    // Both OnCreate and GenerateChunks call this, whichever comes first. The templates must be
    // collected before the first copy exists, because copies are put under the same host and would
    // be taken for templates.
    if (std::exchange(isReady, true)) return;
    for (auto* chunk : AllBelow<ChunkType>()) chunksPool.push_back(chunk);
    for (const auto& chunk : chunksPool) chunk->Host()->SetActive(false);
    if (const auto* race = CarTypeController::Instance()) currentLevel = race->CurrentLevel();
}

void ChunkTypeController::GenerateChunks(bool useLegendary) {
    SetUp();
    for (const auto& chunk : chunks) Destroy(chunk->Host());
    chunks.clear();
    FindOwnedTemplates(useLegendary);
    ChunkType* featured = TakeFeaturedTemplate();
    DrawTemplates(featured);
    if (AvailableChunks.empty()) return;
    PlaceChunks(featured);
    CurrentChunk = OpponentCurrentChunk = chunks[0];
    PreviousChunk = OpponentPreviousChunk = nullptr;
    // Second chunk of the road: ChunksLengthPerLevel has to give at least 2.
    NextChunk = OpponentNextChunk = chunks[1];
}

void ChunkTypeController::FindOwnedTemplates(bool useLegendary) {
    const auto* race = CarTypeController::Instance();
    AvailableChunks.clear();
    for (const auto& chunk : chunksPool) {
        chunk->ClearCachedValues(useLegendary);
        // One owned vehicle among the fastest ones is enough.
        if (race->IsAnyCarUnlocked(chunk->BestCarTypes())) AvailableChunks.push_back(chunk);
    }
}

/// The one that shows the player's new vehicle, or null.
ChunkType* ChunkTypeController::TakeFeaturedTemplate() {
    // The first level always features this vehicle, whatever was unlocked.
    if (currentLevel == 0) LastUnlockedCarValue = int(CarTypeEnum::Mustang);
    if (LastUnlockedCarValue == -1) return nullptr;
    // The new vehicle is preferred as long as the value stands: what is drawn here holds for the whole level.
    const auto found = std::ranges::find_if(
        AvailableChunks, [](const Ref<ChunkType>& chunk) { return int(chunk->BestCarType()) == LastUnlockedCarValue; });
    // Used up even when no template fits, so a new vehicle affects one level only.
    LastUnlockedCarValue = -1;
    return found == AvailableChunks.end() || (*found)->dontUseAsFirst ? nullptr : found->Get();
}

/// Any of them but the last one; the first of a level must be allowed to be that. When none is left, any.
static ChunkType* Draw(const Refs<ChunkType>& templates, bool isFirst, const ChunkType* last = nullptr) {
    Refs<ChunkType> allowed = templates;
    std::erase_if(allowed, [&](const Ref<ChunkType>& one) { return one == last || (isFirst && one->dontUseAsFirst); });
    // With a single template the last one is all there is, so it repeats. The list passed in must
    // not be empty.
    return *Quorvane::PickRandom(allowed.empty() ? templates : allowed);
}

Refs<ChunkType> ChunkTypeController::IgnoredChunksFor(const ChunkType* chunk) const {
    Refs<ChunkType> partners;
    for (const ChunkPair& pair : ignoreChunkPairs)
        if (pair.Contains(chunk)) partners.push_back(pair.GetPair(chunk));
    return partners;
}

void ChunkTypeController::DrawTemplates(ChunkType* featured) {
    const size_t wanted = CarTypeController::Instance()->UniqueChunksPerLevel();
    if (AvailableChunks.size() < wanted) Log::Error("[ZENTOR] Trying get more chunk than we have unlocked...");
    Refs<ChunkType> drawn;
    while (drawn.size() < wanted && !AvailableChunks.empty()) {
        const bool isFirst = drawn.empty();
        ChunkType* chunk = isFirst && featured ? featured : Draw(AvailableChunks, isFirst);
        drawn.push_back(chunk);
        std::erase(AvailableChunks, chunk);
        // Partners leave the candidates together with the chunk, so two templates of a pair never
        // get into one level. This can use up the candidates early and leave fewer than wanted.
        for (const auto& partner : IgnoredChunksFor(chunk)) std::erase(AvailableChunks, partner);
    }
    AvailableChunks = drawn;
    for (const auto& chunk : AvailableChunks) {
        // Drawn now, so that all copies agree.
        chunk->BestCarType();
        chunk->RandomBestCarType();
    }
}

void ChunkTypeController::PlaceChunks(ChunkType* featured) {
    constexpr Vector3 LevelStart{-15, 0, 0};
    const int count = CarTypeController::Instance()->ChunksLengthPerLevel();  // drawn at each reading
    Refs<ChunkType> unused = AvailableChunks;
    ChunkType* last = nullptr;
    for (int i = 0; i < count; ++i) {
        ChunkType* chunk = i == 0 && featured ? featured : Draw(AvailableChunks, i == 0, last);
        // The last place goes to a template that hasn't been used yet, if there is one. With A, B
        // and C and four places, a road that began A, B, A ends with C. It can't equal its
        // neighbour, which has been used.
        if (i == count - 1 && !unused.empty()) chunk = unused.front();
        std::erase(unused, chunk);
        // Read before AddCopy, which makes the new copy the back of the list.
        const Vector3 place = i == 0 ? LevelStart : chunks.back()->EndPosition();
        AddCopy(chunk)->SetPosition(place);
        last = chunk;
    }
    if (finishChunk) finishChunk->SetPosition(chunks.back()->EndPosition());
}

ChunkType* ChunkTypeController::AddCopy(ChunkType* original) {
    ChunkType* chunk = Copy(original, Host());
    chunk->Host()->name = Format("{0} - {1}", original->ObjectName(), chunks.size());
    // The templates were switched off in SetUp, so their copies have to be switched on.
    chunk->Host()->SetActive(true);
    chunks.push_back(chunk);
    return chunk;
}
