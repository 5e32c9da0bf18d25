/*
 * Checks when particle effects start, stop and take turns. The enabler tests cover a delayed
 * hiding and bursts tied to the position of a looping sound; the trigger test covers how
 * overlapping volumes decide a vehicle's ground. The last two cover the blending of gradients and
 * a small ring of reused effects with a wait between shows. Where timing matters, the tests run
 * the clock to just before and just after the expected moment.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/core/particles/MinMaxGradientUtils.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/particles/ParticlesCustomTrigger.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/vehicles/VehicleLayers.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;
using Surface = ObjectsPerLevel::ParticleCustomTypeEnum;

TEST(ParticlesEnabler, SwitchedOnAgainBeforeItIsHiddenItStays) {
    auto* flames = SceneObject::Create("Flames");
    flames->SetActive(false);
    flames->Add<ParticleSystem>();
    auto* enabler = flames->Add<ParticlesEnabler>();
    enabler->EnableParticles();
    EXPECT_TRUE(flames->IsActive());
    enabler->DisableParticles(true, 1);
    RunFor(0.5);
    // The hiding is due at 1 s and this call comes at 0.5 s. The run goes on to 1.5 s, so a hiding
    // that was not cancelled would show.
    enabler->EnableParticles();
    RunFor(1);
    EXPECT_TRUE(flames->IsActive());
    enabler->DisableParticles(true, 1);
    RunFor(1.1);
    EXPECT_FALSE(flames->IsActive());
}

TEST(ParticlesEnabler, BurstsFollowTheGearsOfARunningSound) {
    auto* sounds = SceneObject::Create("Sounds")->Add<SfxManager>();
    sounds->clips = {Make<AudioClip>("Gears", 4.0f)};
    SfxManager::Instance()->PlaySoundLoop(SfxManager::ClipType::flag);
    GameManager::inGameplay = true;

    auto* exhaust = SceneObject::Create("Exhaust");
    exhaust->SetActive(false);  // until all is set
    auto* smoke = exhaust->Add<ParticleSystem>();
    smoke->playOnActivate = smoke->loop = false;
    smoke->duration = 0.1f;
    smoke->lifetime = {0.1f, 0.1f};
    // With no steady rate and one particle per burst, the emitted total equals the number of times
    // the system was played. Its duration of 0.1 s is over well before the next moment comes.
    smoke->rate = 0;
    smoke->bursts = {{.time = 0, .count = 1}};
    auto* enabler = exhaust->Add<ParticlesEnabler>();
    enabler->useParticlesForClip = true;
    enabler->timeForParticles = {1, 2.5f};
    exhaust->SetActive(true);

    // The clip lasts 4 s and loops, so the marks at 1 and 2.5 s give bursts at 1, 2.5 and then 4 +
    // 1 = 5 s. The third one shows that the marks are armed again with each round.
    const std::pair<float, int> expected[] = {{0.9f, 0}, {1.2f, 1}, {2.4f, 1}, {2.7f, 2}, {4.8f, 2}, {5.2f, 3}};
    float now = 0;
    for (const auto& [time, bursts] : expected) {
        RunFor(time - now);
        now = time;
        EXPECT_EQ(smoke->EmittedTotal(), bursts) << time;
    }
}

TEST(ParticlesCustomTrigger, AVehicleKeepsItsGroundUntilTheLastVolume) {
    const auto volume = [](Surface ground) {
        auto* trigger = Thing("Volume").Box(1, 1, 1).Place()->Add<ParticlesCustomTrigger>();
        trigger->particlesCustomType = ground;
        return trigger;
    };
    auto *sand = volume(Surface::SAND), *moreSand = volume(Surface::SAND), *bare = volume(Surface::NONE);
    const auto racer = [](int layer) {
        // The racers stand at y 50, while the volumes are given no place of their own, so real
        // contacts should not mix with the calls made by hand below.
        SceneObject* object = Thing("Racer").Layer(layer).At(0, 50, 0).Box(1, 1, 1).Place();
        object->Add<ObjectsPerLevel>();
        return object;
    };
    SceneObject* player = racer(VehicleLayers::CarLayerValue());
    SceneObject* opponent = racer(VehicleLayers::DefaultLayerValue());
    RunFrames(2);
    const auto groundOf = [](const SceneObject* object) {
        return object->Get<ObjectsPerLevel>()->enabledCustomParticles;
    };

    Collider &own = *player->Get<Collider>(), &other = *opponent->Get<Collider>();
    sand->OnTriggerEnter(own);
    moreSand->OnTriggerEnter(own);
    // One volume of sand is left while the other still holds the vehicle, so the ground must stay
    // until the second exit.
    sand->OnTriggerExit(own);
    EXPECT_EQ(groundOf(player), Surface::SAND);
    moreSand->OnTriggerExit(own);
    EXPECT_EQ(groundOf(player), Surface::NONE);

    sand->OnTriggerEnter(other);
    // A volume of type NONE inside the sand must not wipe the ground, neither when it is entered
    // nor when it is left.
    bare->OnTriggerEnter(other);
    bare->OnTriggerExit(other);
    EXPECT_EQ(groundOf(opponent), Surface::SAND);
    sand->OnTriggerExit(other);
    EXPECT_EQ(groundOf(opponent), Surface::NONE);
}

TEST(MinMaxGradientUtils, ABlendOfGradientsHasTheKeysOfBoth) {
    Gradient plain(Color::Black), peak(Color::Black);
    plain.colors = {{0, Color::Black}, {1, Color::Black}};
    peak.colors = {{0, Color::Black}, {0.3f, Color::White}, {1, Color::Black}};
    const ColorSetting blend = MinMaxGradientUtils::Lerp(plain, peak, 0.5f);
    // At 0.3 the peak is white and the plain gradient black, so half of each gives 0.5; at 0.15
    // and 0.65 the peak is half grey, which gives 0.25. Had the blend kept just the keys of the
    // plain gradient, it would be black throughout.
    for (const auto& [time, grey] : {std::pair(0.0f, 0.0f), {0.15f, 0.25f}, {0.3f, 0.5f}, {0.65f, 0.25f}, {1.0f, 0.0f}})
        EXPECT_NEAR(blend.Evaluate(time).r, grey, 1e-5f) << time;
}

TEST(Particles, ARingReusesItsOldestSlotAndAllTypesShareTheirWait) {
    auto* effect = SceneObject::Create("Spark");
    effect->Add<ParticleSystem>()->playOnActivate = false;
    auto* controller = SceneObject::Create("Particles")->Add<ParticleController>();
    auto* buffer = controller->Host()->Add<ParticleBuffer>();
    buffer->firstParticle = effect;
    buffer->particlesBufforCount = 3;
    // The same buffer stands for two types, so both draw from one ring of 3 slots.
    controller->particleBuffers = {buffer, buffer};
    RunFrames(1);

    for (float x : {1.0f, 2.0f, 3.0f, 4.0f}) controller->ShowParticle({x, 0, 0}, ParticleController::Type::sparkles);
    EXPECT_EQ(effect->Position().x, 4);  // the first slot came round again
    // The effect itself is the first slot: it served the first and the fourth show, one particle
    // each.
    EXPECT_EQ(effect->Get<ParticleSystem>()->EmittedTotal(), 2);

    RunFor(1);
    // This show emits 5 and starts a wait of 0.5 s. The next one asks at the same moment for
    // another type and is refused, so the total is 4 + 5 and not 4 + 5 + 5.
    controller->ShowParticle({8, 0, 0}, ParticleController::Type::sparkles, 5, 0.5f);
    controller->ShowParticle({9, 0, 0}, ParticleController::Type::finishParticle, 5, 0.5f);
    int emitted = 0;
    for (const ParticleSystem* system : FindAll<ParticleSystem>()) emitted += int(system->EmittedTotal());
    EXPECT_EQ(emitted, 4 + 5);
}
