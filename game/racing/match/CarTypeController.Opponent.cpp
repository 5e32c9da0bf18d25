/*
 * Runs the opponent's choices as a routine: a first wait, then a swap and a pause in turn while
 * the race lasts. A new chunk for the opponent restarts it, so it reacts to the road as well as to
 * time. Each swap weighs the distance between both vehicles and also sets the length of the next
 * pause.
 */
#include "game/racing/match/CarTypeController.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/ChunkTypeController.h"
#include "sdk/foundation/core/ExtensionMethods.h"

// How the opponent chooses its vehicles: slowly and badly on the first levels, better when it is behind.

using namespace engine;

static constexpr int HardLevel = 10;

void CarTypeController::OpponentChunkTypeChanged(ChunkType* chunk, ChunkType*, ChunkType* nextChunk) {
    if (OpponentCurrentCar) OpponentCurrentCar->RefreshChunkParameters(chunk, nullptr, nextChunk);
    // The old loop must go first, or two of them would swap vehicles side by side.
    StopRoutine("OpponentRoutine");
    StartRoutine(OpponentRoutine(true), "OpponentRoutine");
}

Routine CarTypeController::OpponentRoutine(bool itsNewChunk) {
    // Chunk changes are also handled outside the race; then the routine ends here.
    if (!IsGame) co_return;
    co_await Seconds(FirstOpponentWait(itsNewChunk));
    do {
        const float pause = SwitchOpponentCar();
        co_await Seconds(pause);
    } while (IsGame);
}

/// Seconds.
float CarTypeController::FirstOpponentWait(bool itsNewChunk) const {
    Random& random = Random::Shared();
    const bool isBeginner = CurrentLevel() <= 1, isHard = CurrentLevel() >= HardLevel;
    // From level 10 on this gives about 0.26 to 0.94 seconds.
    if (itsNewChunk)
        return (isBeginner ? random.Range(0.7f, 1.875f) : random.Range(0.35f, 1.25f)) * (isHard ? 0.75f : 1);
    return random.Range(2.5f, 5.0f) * (isBeginner ? 0.5f : isHard ? 1.25f : 1);
}

/// Gives the seconds until it thinks again.
float CarTypeController::SwitchOpponentCar() {
    Random& random = Random::Shared();
    auto* road = ChunkTypeController::Instance();
    const CarTypeEnum best = road->GetCurrentBestCar(true);
    const float lead = OpponentCurrentCar->WorldPosition().x - CurrentCar->WorldPosition().x;
    if (OpponentAvailableCarTypes.size() == 2) {
        // With two types there is no draw: behind, it takes the best one; otherwise it takes
        // whichever it isn't driving.
        if (lead < 0) {
            ChangeOpponentCar(best, false);
            return random.Range(0.5f, 1.5f);
        }
        const bool isFirst = OpponentAvailableCarTypes[0] == OpponentCurrentCarType;
        ChangeOpponentCar(OpponentAvailableCarTypes[isFirst ? 1 : 0], false);
        return random.Range(1.5f, 3.0f);
    }
    const bool isHard = CurrentLevel() >= HardLevel;
    // It thinks that it leads as long as it is only a little behind, early in the level.
    const float headStart = isHard ? 0 : 3.5f * (1 - Clamp01(1.33f * road->GetLevelPercentage(false)));
    // Behind by 2 at the very start of an early level, the sum is -2 + 3.5 = 1.5, so the best type
    // has only a chance of 0.25. Halfway the head start is about 1.17, the sum is negative and the
    // best type is certain.
    const CarTypeEnum chosen = GetRandomOpponentCarType(lead + headStart < 0 ? 1 : 0.25f, best);
    ChangeOpponentCar(chosen, false);
    // A good choice is kept for longer, a bad one is soon thought over.
    if (chosen == best) return random.Range(3.5f, 6.0f) * (isHard ? 1.25f : 1);
    return random.Range(0.75f, 2.5f) * (isHard ? 0.75f : 1);
}

CarTypeEnum CarTypeController::GetRandomOpponentCarType(float chanceToBest_0_1, CarTypeEnum bestTypeEnum) const {
    if (chanceToBest_0_1 >= 1 || Random::Shared().Value() < chanceToBest_0_1) return bestTypeEnum;
    // A copy, because the level's own list must stay whole. If nothing but the best type is in it,
    // that one is returned after all.
    std::vector<CarTypeEnum> others = OpponentAvailableCarTypes;
    std::erase(others, bestTypeEnum);
    return Quorvane::PickRandom(others).value_or(bestTypeEnum);
}
