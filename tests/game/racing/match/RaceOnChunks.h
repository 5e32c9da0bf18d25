#pragma once
#include "engine/storage/SettingsStore.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkFinish.h"
#include "game/racing/match/ChunkTypeController.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/SilentGame.h"

/// A match race with one vehicle and one road template of 40 m for each of the first types. Mustang, Jeep and
/// Snowmobile are free, the others cost 1000 coins. `RaceOnChunks race(2); race.Start();`
struct RaceOnChunks {
    static constexpr int TypeCount = 5;
    static constexpr float Length = 40;

    GameManager* game = SilentGame();
    CarTypeController* control;
    ChunkTypeController* road;
    ChunkFinish* finish;
    Refs<ChunkType> templates;  ///< by type

    explicit RaceOnChunks(int level = 0, const std::function<void(RaceOnChunks&)>& settings = {}) {
        engine::SettingsStore::SetInt("cpl", level);
        auto* cars = engine::SceneObject::Create("Cars");
        auto* chunks = engine::SceneObject::Create("Road");
        cars->SetActive(false);
        chunks->SetActive(false);
        control = cars->Add<CarTypeController>();
        road = chunks->Add<ChunkTypeController>();
        for (int i = 0; i < TypeCount; ++i) AddType(CarTypeEnum(i));
        finish = Placed<ChunkFinish>(engine::SceneObject::Create("Finish"), [](ChunkFinish& end) {
            for (int i = 0; i < 3; ++i) {
                end.platforms.push_back(engine::SceneObject::Create("Platform", end.Host()));
                end.platforms.back()->SetLocalPosition({14 + 8.0f * float(i), 0, 0});
            }
        });
        road->finishChunk = finish;
        if (settings) settings(*this);
        cars->SetActive(true);
        chunks->SetActive(true);
        RunFrames(1);
    }

    void Start() const { game->OnGameplayStart.Raise(); }
    /// Brings the player's vehicle to so many metres before the end of its chunk; negative: behind it.
    void GoBeforeEnd(float metres) const {
        const float end = road->CurrentChunk->EndPosition().x;
        control->CurrentCar->SetWorldPosition({end - metres, 0, 0});
        RunFrames(1);
    }
    /// A type that isn't on the road and fits neither this chunk nor the next one.
    CarTypeEnum Misfit() const {
        const auto fits = [](const engine::Ref<ChunkType>& chunk, CarTypeEnum type) {
            return chunk && chunk->BestCarType() == type;
        };
        CarTypeEnum type{};
        while (type == control->CurrentCarType || fits(road->CurrentChunk, type) || fits(road->NextChunk, type))
            type = CarTypeEnum(int(type) + 1);
        return type;
    }

private:
    void AddType(CarTypeEnum type) {
        const std::string name = engine::NameOf(type);
        engine::SceneObject::Create(name, control->Host())->Add<CarType>()->carType = type;
        control->carParams.push_back({name, type, engine::Make<engine::Sprite>(), int(type) < 3 ? 0 : 1000});
        auto* chunk = engine::SceneObject::Create(name, road->Host())->Add<ChunkType>();
        chunk->vehicleParams = {{type, {}, {}, 1}};
        chunk->startAnchor = engine::SceneObject::Create("Start", chunk->Host());
        chunk->endAnchor = engine::SceneObject::Create("End", chunk->Host());
        chunk->endAnchor->SetLocalPosition({Length, 0, 0});
        templates.push_back(chunk);
    }
};
