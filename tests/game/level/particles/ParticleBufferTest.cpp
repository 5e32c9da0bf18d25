/*
 * Checks a ring of particle systems that are used in turn, the oldest slot again once the last is
 * reached. The Ring helper sets up the first system, lets the buffer copy it during one frame, and
 * gathers the slots in the order of use. Tests then compare what each slot has emitted and which
 * slots are active.
 */
#include "game/level/particles/ParticleBuffer.h"

#include <gtest/gtest.h>

#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// A ring whose effect lets nothing out by itself.
struct Ring {
    ParticleBuffer* buffer = SceneObject::Create("Buffer")->Add<ParticleBuffer>();
    std::vector<ParticleSystem*> slots{SceneObject::Create("Sparks")->Add<ParticleSystem>()};

    explicit Ring(int count = 3) {
        // With no rate of its own, what a slot has emitted comes from the calls alone; set before
        // the frame so that the copies share it.
        slots[0]->rate = 0;
        slots[0]->loop = false;
        buffer->firstParticle = slots[0]->Host();
        buffer->particlesBufforCount = count;
        RunFrames(1);
        // The first system is a slot itself, so a count of 3 adds two copies from below the
        // buffer.
        for (SceneObject* copy : buffer->Host()->Children()) slots.push_back(copy->Get<ParticleSystem>());
    }
    std::string Visible() const {
        std::string seen;
        for (const ParticleSystem* slot : slots) seen += slot->Host()->IsActive() ? '*' : '.';
        return seen;
    }
};

}  // namespace

TEST(ParticleBuffer, TakesItsSlotsInTurn) {
    Ring ring;
    EXPECT_EQ(ring.Visible(), "...");
    ring.buffer->ShowParticle({1, 0, 0});
    ring.buffer->ShowParticle({2, 0, 0}, Color::Red);
    EXPECT_EQ(ring.Visible(), "**.");
    ring.buffer->ShowParticle({3, 0, 0}, 5);
    // The fourth call wraps round to slot 0, which has then emitted 1 + 1 = 2 particles.
    ring.buffer->ShowParticle({4, 0, 0});
    EXPECT_EQ(ring.slots[0]->Host()->Position(), Vector3(4, 0, 0));
    EXPECT_EQ(ring.slots[0]->EmittedTotal(), 2);
    EXPECT_EQ(ring.slots[1]->EmittedTotal(), 1);
    EXPECT_EQ(ring.slots[2]->EmittedTotal(), 5);
    EXPECT_EQ(ring.slots[1]->startColor.colorMax, Color::Red);
    // A colour given to one call must not leak into the next slot.
    EXPECT_EQ(ring.slots[2]->startColor.colorMax, Color::White);
}

TEST(ParticleBuffer, WithoutSlotsShowsNothing) {
    // With a count of 0 the calls must return without touching a slot; taking a turn modulo 0
    // would fail.
    Ring ring(0);
    ring.buffer->ShowParticle({});
    ring.buffer->ShowParticle({}, Color::Red);
    ring.buffer->EnableEmission({});
    ring.buffer->PlayParticles({});
    ring.buffer->StopParticles(true);
    EXPECT_EQ(ring.slots[0]->EmittedTotal(), 0);
}

TEST(ParticleBuffer, StopsWhatPlays) {
    Ring ring;
    ring.buffer->PlayParticles({}, Quaternion::Euler(0, 90, 0));
    ring.buffer->ShowParticle({});
    // Active but stopped: it tells switching off what plays from switching off whatever is active.
    ring.slots[2]->Host()->SetActive(true);
    ring.slots[2]->Stop();
    ring.buffer->StopParticles(false);
    EXPECT_EQ(ring.Visible(), "***");
    EXPECT_EQ(ring.slots[1]->Count(), 1) << "what is out lives on";
    ring.buffer->StopParticles(true);
    EXPECT_EQ(ring.slots[1]->Count(), 0);
    EXPECT_FALSE(ring.slots[1]->Host()->IsActive());
    EXPECT_TRUE(ring.slots[2]->Host()->IsActive()) << "it did not play";
}
