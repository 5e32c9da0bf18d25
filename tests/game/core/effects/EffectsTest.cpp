/*
 * Checks effects that hold back under load or follow the device: particle buffers, the quality
 * switch, vibration, and two formatting and curve helpers. Waits are tested by spacing calls in
 * frames or seconds and counting what came through. Quality is first derived from the device's
 * system and memory, then changed by the player and stored.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/render/Quality.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/effects/ParticleController.h"
#include "game/core/effects/QualityObject.h"
#include "game/core/effects/QualityManager.h"
#include "game/core/utils/Extensions.h"
#include "game/core/utils/Vibration.h"
#include "game/core/utils/VibrationController.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Particles, ARingReusesItsOldestSlotAndAllTypesShareTheirWait) {
    auto* effect = SceneObject::Create("Spark");
    effect->Add<ParticleSystem>()->playOnActivate = false;
    auto* controller = SceneObject::Create("Particles")->Add<ParticleController>();
    auto* buffer = controller->Host()->Add<ParticleBuffer>();
    buffer->firstParticle = effect;
    buffer->particlesBufforCount = 3;
    // Both types used below get the same buffer, so their emissions land in the same three slots.
    controller->particleBuffers = {buffer, buffer};
    RunFrames(1);

    // Four calls take the slots 1, 2, 3 and 1 again, so the first effect ends at x = 4 with two
    // emissions.
    for (float x : {1.0f, 2.0f, 3.0f, 4.0f}) controller->ShowParticle({x, 0, 0}, ParticleController::Type::sparkles);
    EXPECT_EQ(effect->Position().x, 4);  // the first slot came round again
    EXPECT_EQ(effect->Get<ParticleSystem>()->EmittedTotal(), 2);

    RunFor(1);
    controller->ShowParticle({8, 0, 0}, ParticleController::Type::sparkles, 5, 0.5f);
    // Falls into the 0.5 s wait that the sparkles have just begun and is dropped although its type
    // differs. That leaves 4 + 5 particles instead of 4 + 5 + 5.
    controller->ShowParticle({9, 0, 0}, ParticleController::Type::finishParticle, 5, 0.5f);
    int emitted = 0;
    for (const ParticleSystem* system : FindAll<ParticleSystem>()) emitted += int(system->EmittedTotal());
    EXPECT_EQ(emitted, 4 + 5);
}

TEST(Quality, TheDeviceDecidesFirstAndThenThePlayer) {
    struct Case {
        const char* system;
        int memoryMb;
        bool high;
    };
    // With API 31, 6144 MB is enough and 4096 MB isn't; with API 28 even 8192 MB is too little. A
    // system text of another form doesn't rule high quality out.
    for (const Case& phone : {Case{"AndroidOS 12 / API-31 (X)", 6144, true}, Case{"AndroidOS 12 / API-31 (X)", 4096, false},
                              Case{"AndroidOS 9 / API-28 (X)", 8192, false}, Case{"SomethingElse", 8192, true}}) {
        World::StartAfresh();
        Clock::ByHand();
        Device::facts.osText = phone.system;
        Device::facts.memoryMb = phone.memoryMb;
        SceneObject::Create("Quality")->Add<QualityManager>();
        EXPECT_EQ(QualityManager::HqEnabled(), phone.high) << phone.system << phone.memoryMb;
    }

    // The last case above left high quality on, so the leaves start visible and a single switch
    // hides them.
    auto* shown = SceneObject::Create("Leaves");
    shown->Add<QualityObject>();
    RunFrames(1);
    EXPECT_TRUE(shown->IsActive());
    QualityManager::Instance()->SwitchHqEnabled();
    EXPECT_FALSE(shown->IsActive());
    EXPECT_EQ(SettingsStore::GetInt("hqEnabled", -1), 0);
}

TEST(Vibration, RapidHitsAreFeltOnceUnlessForced) {
    SceneObject::Create("Switch")->Add<VibrationController>();
    RunFrames(1);
    // The mark is taken when the lambda is created, so device calls made during start-up aren't
    // counted.
    const auto felt = [mark = Journal::Mark()] { return Journal::Since(mark, {Journal::Kind::Device}).size(); };
    Vibration::PlayLightVibe();
    RunFrames(5);
    Vibration::PlayLightVibe();
    EXPECT_EQ(felt(), 1u);
    Vibration::PlayHeavyVibe(true);
    RunFrames(8);
    // Eight frames after the forced hit a plain one is felt again, while five frames after the
    // first hit were too few.
    Vibration::PlayLightVibe();
    EXPECT_EQ(felt(), 3u);
}

TEST(Extensions, LargeNumbersAreShortened) {
    // The unit is chosen before rounding, which gives 1000K for 999,999 and not 1M. Numbers below
    // 10,000 are written out with separators, and so is -20,000.
    const std::pair<double, const char*> cases[] = {{9999, "9,999"},    {10000, "10K"},    {12340, "12.34K"},
                                                    {99999, "100K"},    {150000, "150K"},  {999999, "1000K"},
                                                    {1000000, "1M"},    {1500000, "1.5M"}, {-20000, "-20,000"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(Extensions::KiloFormat(number), text);
}

TEST(Extensions, ASmoothCurveNeverRunsPastItsKeys) {
    // Between the equal keys at 1 and 2 a smooth curve could bulge above 5. The steps of 0.05
    // therefore look between the keys as well as at them.
    const Curve curve = Extensions::AsClampedAuto(Curve::Flat({{0, 0}, {1, 5}, {2, 5}, {3, 0}}));
    for (float t = 0; t <= 3; t += 0.05f) {
        EXPECT_LE(curve.Evaluate(t), 5.0001f);
        EXPECT_GE(curve.Evaluate(t), -0.0001f);
    }
}
