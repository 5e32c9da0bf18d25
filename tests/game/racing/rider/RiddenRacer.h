/*
 * Puts a rider with named clips on a racer and freezes the racer, so that a test can set
 * velocities by hand and see which clips the rider blends. The constructor picks or adds the
 * racer, gives the rider its clips and settings, starts the race and only then switches the racer
 * off. Shown and Weight read the outcome from the clip states.
 */
#pragma once
#include "game/racing/rider/PlayerAnimController.h"
#include "tests/support/TrackRace.h"

/// A rider on a racer that stands still after the start of the race: the test writes how it moves.
/// `RiddenRacer ridden({"RideLoop", "Idle"}); ridden.racer->GameplayAngularVelocity.y = 10;`
template <class Rider, class Racer>
struct RacerWithRider {
    TrackRace race;
    Racer* racer;
    Rider* rider;
    engine::ClipPlayer* clips;

    explicit RacerWithRider(const std::vector<std::string>& names, const std::function<void(Rider&)>& settings = {}) {
        // The race already has its player, so only another kind of racer is added as a rival.
        if constexpr (std::is_same_v<Racer, GameplayAnimController>)
            racer = race.player;
        else
            racer = race.template Add<Racer>("Rival");
        engine::SceneObject* object = racer->playerParent->Child(0);
        rider = Placed<Rider>(object, [&](Rider& made) {
            made.playerAnim = clips = object->Add<engine::ClipPlayer>();
            clips->playOnActivate = false;
            for (const std::string& name : names) {
                // "RideLoop" repeats, while "Idle" or "RideFastSlideLeft" plays once.
                const bool isLoop = name.find("Loop") != std::string::npos || name.find("hill") != std::string::npos;
                const auto wrap = isLoop ? engine::WrapMode::Loop : engine::WrapMode::Once;
                clips->clips.push_back(engine::Make<engine::AnimationClip>(name, 1.0f, wrap));
            }
            if (settings) settings(made);
        });
        race.Start();
        // Otherwise the racer's own update could overwrite the velocities a test writes.
        racer->SetEnabled(false);
        racer->gameAnim->Stop();
        racer->SetPosition({});
        RunFrames(1);
    }

    /// The clip that is seen most.
    std::string Shown() const {
        // Disabled states don't count, the earlier of two equal weights wins, and without any
        // enabled state the name is empty.
        engine::ClipState* strongest = nullptr;
        for (engine::ClipState* state : clips->States())
            if (state->enabled && (!strongest || state->Weight() > strongest->Weight())) strongest = state;
        return strongest ? strongest->name : "";
    }
    // The clip must be one of those given to the constructor, as the state is used without a
    // check.
    float Weight(const std::string& clip) const { return clips->State(clip)->Weight(); }
};
using RiddenRacer = RacerWithRider<PlayerAnimController, GameplayAnimController>;
