#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "tests/support/Boards.h"
#include "tests/support/Frames.h"
#include "tests/support/SilentGame.h"

/// A track race on a road of 100 s that plays at speed 6 for a curve value of 1. Each racer has a holder and a vehicle.
/// `TrackRace race; auto* rival = race.Add<OpponentGameplayAnimController>("Rival"); race.Start();`
struct TrackRace {
    /// Straight ahead along z, 725 m.
    static std::vector<engine::ClipTrack> StraightRoad() {
        return {
            {.path = "", .value = "position", .keys = {{0, 0, 0, 0}, {100, 0, 0, 725}}, .linear = true, .curve = {}}};
    }
    /// Once around a circle of that radius, first ahead, then to the right.
    static std::vector<engine::ClipTrack> RightBend(float radius) {
        engine::ClipTrack way{"", "position", {}, true, {}}, turn{"", "rotation", {}, true, {}};
        for (int i = 0; i <= 360; ++i) {
            const float time = float(i) / 3.6f, angle = float(i) * engine::ToRadians;
            way.keys.push_back({time, radius * (1 - std::cos(angle)), 0, radius * std::sin(angle)});
            turn.keys.push_back({time, 0, float(i), 0});
        }
        return {way, turn};
    }

    GameManager* game = GameManager::Instance() ? GameManager::Instance() : SilentGame();
    engine::AnimationClip* road = engine::Make<engine::AnimationClip>("Scene", 100.0f);
    engine::SceneObject* opponents = engine::SceneObject::Create("Opponents");
    GameplayAnimController* player;

    explicit TrackRace(const std::function<void(GameplayAnimController&)>& settings = {},
                       std::vector<engine::ClipTrack> tracks = StraightRoad()) {
        road->tracks = std::move(tracks);
        player = Add<GameplayAnimController>("Player", [&](GameplayAnimController& race) {
            race.gameAnimSampler = engine::SceneObject::Create("Sampler");
            race.speedCurve = engine::Curve::Constant(1);
            if (settings) settings(race);
        });
    }

    template <class T>
    T* Add(const std::string& name, const std::function<void(T&)>& settings = {}) {
        const bool isPlayer = std::is_same_v<T, GameplayAnimController>;
        engine::SceneObject* root = engine::SceneObject::Create(name, isPlayer ? nullptr : opponents);
        return Placed<T>(root, [&](T& racer) {
            racer.gameAnim = root->Add<engine::ClipPlayer>();
            racer.gameAnim->clips = {road};
            racer.playerParent = engine::SceneObject::Create("Holder", root);
            engine::SceneObject::Create("Vehicle", racer.playerParent);
            if (settings) settings(racer);
        });
    }
    /// Places for all opponents added so far.
    OpponentIndicatorController* Rank() { return opponents->Add<OpponentIndicatorController>(); }

    void Start() {
        RunFrames(2);
        game->OnGameplayStart.Raise();
    }
    void End() {
        engine::Destroy(player->Host());
        engine::Destroy(opponents);
        RunFrames(1);
    }
};
