/*
 * Lets out particles and turns the living ones into squares. Each frame Advance drops the dead,
 * adds what the moved distance owes to due and has RunRounds cut the frame at the ends of rounds;
 * EmitBetween turns each piece into a count and Spawn makes the particles. A particle keeps its
 * starting values and its times of birth and death, so AddSquare finds place and colour from its
 * age. The fraction left in due is carried on, so that low rates add up over many frames.
 */
#include "engine/render/effects/ParticleSystem.h"

#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/WorldShapes.h"
#include "engine/scene/MathKinds.h"

namespace engine {

namespace {
constexpr double Rounding = 1e-4;
constexpr double ShortestRound = 0.01;
constexpr float EarthPull = 9.81f;

/// Of their own, so that effects never change what the game draws by lot.
Static<Random> ownRandom;
Random& dice = ownRandom.Value();
}  // namespace

// Births and deaths are measured on this clock, so it must be the same kind that AdvanceAll takes
// its frame time from.
double ParticleSystem::Now() const {
    return inRealTime ? Clock::UnscaledTime() : Clock::Time();
}

// Starting and stopping

template <class Call>
void ParticleSystem::ForEach(bool withChildren, Call call) {
    if (!withChildren) return call(*this);
    for (ParticleSystem* system : AllBelow<ParticleSystem>()) call(*system);
}

void ParticleSystem::Play(bool withChildren) {
    ForEach(withChildren, [](ParticleSystem& system) {
        // A running system is left alone, so a second Play neither loses the fraction in due nor
        // prewarms again.
        if (!system.isRunning && system.IsOn()) system.Begin();
    });
}

void ParticleSystem::Stop(bool withChildren) {
    ForEach(withChildren, [](ParticleSystem& system) { system.isRunning = false; });
}

void ParticleSystem::Clear(bool withChildren) {
    ForEach(withChildren, [](ParticleSystem& system) { system.particles.clear(); });
}

void ParticleSystem::OnEnable() {
    if (playOnActivate) Play(false);
}

void ParticleSystem::OnDisable() {
    Stop(false);
    Clear(false);
    // Stop keeps the time, so that Play goes on within the round; after switching off, the round
    // starts anew and Begin may prewarm again.
    time = 0;
}

void ParticleSystem::Begin() {
    isRunning = true;
    due = 0;
    lastPosition = Position();
    if (!prewarm || !loop || !emitting || time > 0) return;
    constexpr double step = 0.1;
    const double begin = Now() - duration;
    // Plays the past round in steps of 0.1 s with births dated back: with a duration of 5 the
    // first are born 5 s ago. The dead go before each step, so that they take no room under
    // maxParticles.
    for (double past = 0; past < duration; past += step) {
        std::erase_if(particles, [&](const Particle& particle) { return particle.death <= begin + past; });
        EmitBetween(past, past + step, begin + past);
    }
}

// Emitting

void ParticleSystem::Emit(const ParticleStart& start, int count) {
    if (!IsOn()) return;
    lastEmit = {start, count};
    Spawn(start, count, Now());
}

void ParticleSystem::Spawn(const ParticleStart& start, int count, double birth) {
    const auto between = [](Vector2 range) { return dice.Range(range.x, range.y); };
    // The count is cut to the room under maxParticles; without room the loop doesn't run.
    for (count = std::min(count, maxParticles - Count()); count > 0; --count) {
        Particle particle;
        PlaceInShape(particle);
        particle.position = start.position.value_or(particle.position);
        // The speed applies only to the direction from the shape; a velocity given in start is
        // taken whole.
        particle.velocity = start.velocity.value_or(particle.velocity * between(startSpeed));
        particle.size = start.size.value_or(between(startSize));
        // The angles are meant in the world. For a local system the object's present rotation is
        // taken out here and AddSquare puts the current one back, so the square turns with the
        // object from then on.
        if (start.rotation)
            particle.lying = (worldSpace ? Quaternion() : Rotation().Inverse()) * Quaternion::Euler(*start.rotation);
        particle.share = dice.Value();
        particle.color = start.color.value_or(startColor.Evaluate(float(time / duration), dice.Value()));
        particle.birth = birth;
        particle.death = birth + start.lifetime.value_or(between(lifetime));
        particles.push_back(particle);
        ++emittedTotal;
    }
}

/// A place and a direction.
void ParticleSystem::PlaceInShape(Particle& particle) const {
    particle.velocity = Vector3::Forward;
    if (shape == ParticleShape::Point) particle.velocity = dice.OnSphere();
    if (shape == ParticleShape::Cone) {
        // The tangent gives the sideways reach at one metre ahead, about 0.47 for 25 degrees. The
        // clamp stays clear of 90, where it has no limit.
        const Vector2 side = dice.InCircle() * std::tan(Clamp(coneAngle, 0.0f, 89.0f) * ToRadians);
        particle.velocity = Normalized(Vector3(side, 1));
    }
    if (shape == ParticleShape::Box)
        particle.position = Vector3(dice.Value() - 0.5f, dice.Value() - 0.5f, dice.Value() - 0.5f) * shapeSize;
    // Local particles stay in the object's axes; AddSquare moves them into the world at each
    // drawing.
    if (!worldSpace) return;
    particle.position = Host()->PointToWorld(particle.position);
    particle.velocity = Host()->DirectionToWorld(particle.velocity);
}

/// What falls into a part of the round.
void ParticleSystem::EmitBetween(double from, double to, double birth) {
    due += rate * (to - from);
    // Rounding helps sums that end just below a whole number: 0.99995 gives one particle and
    // leaves due at -0.00005, which the next piece evens out.
    int count = int(due + Rounding);
    due -= count;
    for (const ParticleBurst& burst : bursts)
        for (int cycle = 0; cycle < burst.cycles; ++cycle) {
            const double at = burst.time + cycle * burst.interval;
            // The end is left out, so that a burst on the border of two pieces goes off once. With
            // time 0, three cycles and an interval of 0.5, the piece from 0 to 0.6 gets two
            // cycles.
            if (at >= from && at < to) count += burst.count;
        }
    Spawn({}, count, birth);
}

// The frame

void ParticleSystem::RunRounds(double seconds) {
    const double round = std::max(double(duration), ShortestRound);
    while (isRunning && seconds > 0) {
        // At 4.9 of 5 seconds, a frame of 0.3 s gives 0.1 to this round and 0.2 to the next one if
        // it loops. The inner max covers a duration that was shortened below the time already run.
        const double step = std::min(seconds, std::max(round - time, 0.0));
        if (emitting) EmitBetween(time, time + step, Now());
        time += step;
        seconds -= step;
        if (time < round - Rounding) continue;
        time = 0;
        isRunning = loop;
    }
}

void ParticleSystem::Advance(double seconds) {
    const double now = Now();
    std::erase_if(particles, [&](const Particle& particle) { return particle.death <= now + Rounding; });
    // The old place is replaced even when nothing is emitted, so that this way isn't charged
    // later.
    const float way = Distance(std::exchange(lastPosition, Position()), Position());
    // Must come before RunRounds, which makes the particles out of due.
    if (isRunning && emitting) due += way * rateOverDistance;
    RunRounds(seconds);
}

void ParticleSystem::AdvanceAll() {
    for (ParticleSystem* system : FindAll<ParticleSystem>())
        if (system->IsEnabled()) system->Advance(system->inRealTime ? Clock::UnscaledFrameTime() : Clock::FrameTime());
}

// The picture

/// What flies by right before the eye leaves most of the picture free.
static float SizeInPicture(float size, const Vector3& center, const Camera& camera) {
    constexpr float most = 0.11f;  // of the picture's height
    if (camera.orthographic) return size;
    const float depth = Dot(center - camera.EyePosition(), camera.EyeRotation() * Vector3::Forward);
    // At this depth the picture is 2 * depth * tan(half the angle) high: 1.15 m at 1 m and 60
    // degrees, so a square gets at most 0.13 m. Behind the eye the size becomes 0.
    return std::min(size, most * 2 * std::max(depth, 0.0f) * std::tan(camera.fieldOfView / 2 * ToRadians));
}

void ParticleSystem::AddSquare(const Particle& particle, const Camera& camera, WorldShapes& shapes) const {
    const float age = float(Now() - particle.birth), life = float(particle.death - particle.birth);
    Vector3 center = particle.position + particle.velocity * age;
    if (!worldSpace) center = Host()->PointToWorld(center);
    // Comes after the change to world axes, so that particles fall along the world's y however the
    // object is turned. With gravity 1 it is 19.6 m after 2 s.
    center.y -= gravity * EarthPull * age * age / 2;

    constexpr float fading = 0.35f;  // share of a life: nothing pops away
    Color color = particle.color * colorOverLifetime.Evaluate(age / life, particle.share);
    // Full until 65% of the life, then falling evenly to 0; at 90% the factor is 0.1 / 0.35, about
    // 0.29.
    color.a *= Clamp01((1 - age / life) / fading);
    const Quaternion frame = worldSpace ? Quaternion() : Rotation();
    const Quaternion turn = particle.lying ? frame * *particle.lying : camera.EyeRotation();
    const float size = particle.lying ? particle.size : SizeInPicture(particle.size, center, camera);
    const Vector3 right = turn * Vector3::Right * (size / 2);
    // A lying square spans its right and forward axes, a facing one the camera's right and up.
    const Vector3 up = turn * (particle.lying ? Vector3::Forward : Vector3::Up) * (size / 2);
    shapes.Quad({center - right - up, {0, 0}, color}, {center - right + up, {0, 1}, color},
                {center + right + up, {1, 1}, color}, {center + right - up, {1, 0}, color});
}

void ParticleSystem::AddShapes(const Camera& camera, WorldShapes& shapes) const {
    for (const Particle& particle : particles) AddSquare(particle, camera, shapes);
}

ENUM(ColorSetting::Mode, Color, TwoColors, Gradient, TwoGradients, Random);
ENUM(ParticleShape, Point, Cone, Box);
DESCRIBE(ColorSetting) {
    FIELDS(mode, colorMin, colorMax, gradientMin, gradientMax);
}
DESCRIBE(ParticleBurst) {
    FIELDS(time, count, cycles, interval);
}
DESCRIBE(ParticleSystem, Renderer) {
    FIELDS(duration, loop, playOnActivate, prewarm, emitting, rate, rateOverDistance, bursts, lifetime, startSpeed,
           startSize, startColor, colorOverLifetime, gravity, shape, shapeSize, coneAngle, worldSpace, maxParticles,
           inRealTime);
    // The casts pick one overload each, as the bare name would be ambiguous.
    OPERATION_AS(Play, static_cast<void (ParticleSystem::*)()>(&ParticleSystem::Play));
    OPERATION_AS(Stop, static_cast<void (ParticleSystem::*)()>(&ParticleSystem::Stop));
    OPERATION_AS(Clear, static_cast<void (ParticleSystem::*)()>(&ParticleSystem::Clear));
    OPERATION_AS(Emit, static_cast<void (ParticleSystem::*)(int)>(&ParticleSystem::Emit));
}

}  // namespace engine
