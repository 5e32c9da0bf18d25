#include "game/racing/match/ChunkTypeController.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkFinish.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

static constexpr uint64_t RoadSeed = 41;

void ChunkTypeController::SetUp() {
    if (std::exchange(isReady, true)) return;
    for (auto* chunk : AllBelow<ChunkType>()) chunksPool.push_back(chunk);
    for (const auto& chunk : chunksPool) chunk->Host()->SetActive(false);
    if (const auto* race = CarTypeController::Instance()) currentLevel = race->CurrentLevel();
}

void ChunkTypeController::GenerateChunks(bool useLegendary) {
    SetUp();
    for (const auto& chunk : chunks) Destroy(chunk->Host());
    chunks.clear();
    const Random before = Random::Shared();
    if (sameRoadAgain) Random::Shared().Seed(RoadSeed + uint64_t(currentLevel + 1000 * RoadChoice));
    LayOut(useLegendary);
    if (sameRoadAgain) Random::Shared() = before;
}

void ChunkTypeController::LayOut(bool useLegendary) {
    FindOwnedTemplates(useLegendary);
    ChunkType* featured = TakeFeaturedTemplate();
    DrawTemplates(featured);
    if (AvailableChunks.empty()) return;
    PlaceChunks(featured);
    CurrentChunk = OpponentCurrentChunk = chunks[0];
    PreviousChunk = OpponentPreviousChunk = nullptr;
    NextChunk = OpponentNextChunk = chunks[1];
}

void ChunkTypeController::FindOwnedTemplates(bool useLegendary) {
    const auto* race = CarTypeController::Instance();
    AvailableChunks.clear();
    for (const auto& chunk : chunksPool) {
        chunk->ClearCachedValues(useLegendary);
        if (race->IsAnyCarUnlocked(chunk->BestCarTypes())) AvailableChunks.push_back(chunk);
    }
}

/// The one that shows the player's new vehicle, or null.
ChunkType* ChunkTypeController::TakeFeaturedTemplate() {
    if (currentLevel == 0) LastUnlockedCarValue = int(CarTypeEnum::Mustang);
    if (sameRoadAgain && LastUnlockedCarValue == -1 && FeaturedLevel == currentLevel)
        LastUnlockedCarValue = FeaturedCarValue.Value();
    if (LastUnlockedCarValue == -1) return nullptr;
    FeaturedLevel = currentLevel;
    FeaturedCarValue = LastUnlockedCarValue.Value();
    // The new vehicle is preferred as long as the value stands: what is drawn here holds for the whole level.
    const auto found = std::ranges::find_if(
        AvailableChunks, [](const Ref<ChunkType>& chunk) { return int(chunk->BestCarType()) == LastUnlockedCarValue; });
    LastUnlockedCarValue = -1;
    return found == AvailableChunks.end() || (*found)->dontUseAsFirst ? nullptr : found->Get();
}

/// Any of them but the last one; the first of a level must be allowed to be that. When none is left, any.
static ChunkType* Draw(const Refs<ChunkType>& templates, bool isFirst, const ChunkType* last = nullptr) {
    Refs<ChunkType> allowed = templates;
    std::erase_if(allowed, [&](const Ref<ChunkType>& one) { return one == last || (isFirst && one->dontUseAsFirst); });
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
        if (i == count - 1 && !unused.empty()) chunk = unused.front();
        std::erase(unused, chunk);
        const Vector3 place = i == 0 ? LevelStart : chunks.back()->EndPosition();
        ChunkType* placed = AddCopy(chunk);
        placed->SetPosition(place);
        if (i > 0 && perfectBand)
            LayBand(*placed->Host(), place.x - PerfectTolerance(),
                    place.x + (perfectOnlyBefore ? 0 : PerfectTolerance()));
        last = chunk;
    }
    const Vector3 finish = chunks.back()->EndPosition();
    if (perfectBand) LayBand(*chunks.back()->Host(), finish.x - FinishReach(), finish.x);
    if (finishChunk) finishChunk->SetPosition(finish);
}

void ChunkTypeController::LayBand(SceneObject& chunk, float begin, float end) const {
    SceneObject* band = Copy(perfectBand.Get(), &chunk);
    band->SetPosition({(begin + end) / 2, 0, 0});
    band->SetLocalScale({end - begin, 1, 1});
    band->SetActive(true);
}

ChunkType* ChunkTypeController::AddCopy(ChunkType* original) {
    ChunkType* chunk = Copy(original, Host());
    chunk->Host()->name = Format("{0} - {1}", original->ObjectName(), chunks.size());
    chunk->Host()->SetActive(true);
    chunks.push_back(chunk);
    return chunk;
}
