#pragma once
#include <optional>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/effects/ColorSetting.h"

namespace engine {

struct ParticleBurst {
    float time = 0;  ///< seconds after the beginning of each round
    int count = 30;
    int cycles = 1;
    float interval = 0.01f;  ///< between cycles
};

/// What one emission says about its particles; the rest comes from the system.
struct ParticleStart {
    std::optional<Vector3> position, velocity;  ///< in the object's axes, or the world's with `worldSpace`
    std::optional<float> size, lifetime;
    std::optional<Vector3> rotation;  ///< degrees: flat in its right and forward axes; none: faces the camera
    std::optional<Color> color;
};

enum class ParticleShape { Point, Cone, Box };

/// Lets out particles. How many live and when they die holds in every build; places are worked out when drawn.
class ParticleSystem final : public Renderer {
public:
    struct Emission {
        ParticleStart start;
        int count = 0;
    };

    float duration = 5;  ///< seconds of one round
    bool loop = true;
    bool playOnActivate = true;
    bool prewarm = false;        ///< a looping system begins as if it had run a round
    bool emitting = true;        ///< off: time goes on, nothing new comes
    float rate = 10;             ///< a second
    float rateOverDistance = 0;  ///< a metre that the object moves
    std::vector<ParticleBurst> bursts;
    Vector2 lifetime{5, 5}, startSpeed{5, 5}, startSize{1, 1};  ///< least and most
    ColorSetting startColor, colorOverLifetime;
    float gravity = 0;  ///< times 9.81 m/s² downward
    ParticleShape shape = ParticleShape::Cone;
    Vector3 shapeSize{1, 1, 1};  ///< of the box in metres
    float coneAngle = 25;        ///< degrees from the object's forward axis
    bool worldSpace = false;     ///< particles stay behind when the object moves
    int maxParticles = 1000;
    bool inRealTime = false;  ///< goes on while the game stands still

    /// Starts, or goes on after Stop; the systems below with it.
    void Play() { Play(true); }
    void Play(bool withChildren);
    /// Nothing new; living ones live on.
    void Stop() { Stop(true); }
    void Stop(bool withChildren);
    void Clear() { Clear(true); }
    void Clear(bool withChildren);
    /// At once, also when stopped or not emitting.
    void Emit(int count) { Emit({}, count); }
    void Emit(const ParticleStart& start, int count);

    /// Until the last particle of a finished system has died. A loop ends only by Stop.
    bool IsPlaying() const { return isRunning || !particles.empty(); }
    int Count() const { return int(particles.size()); }
    int64_t EmittedTotal() const { return emittedTotal; }
    /// The latest call of Emit.
    const Emission& LastEmit() const { return lastEmit; }

    void OnEnable() override;
    void OnDisable() override;
    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;

    /// One frame of all systems.
    static void AdvanceAll();

private:
    struct Particle {
        double birth = 0, death = 0;  ///< in the system's time
        Vector3 position, velocity;
        float size = 1;
        std::optional<Quaternion> lying;  ///< in the axes that its position has
        float share = 0;                  ///< picks between two colours
        Color color;
    };

    template <class Call>
    void ForEach(bool withChildren, Call call);
    double Now() const;
    void Begin();
    void Advance(double seconds);
    void RunRounds(double seconds);
    void EmitBetween(double from, double to, double birth);
    void Spawn(const ParticleStart& start, int count, double birth);
    void PlaceInShape(Particle& particle) const;
    void AddSquare(const Particle& particle, const Camera& camera, WorldShapes& shapes) const;

    std::vector<Particle> particles;
    bool isRunning = false;
    double time = 0;  ///< in the running round
    double due = 0;   ///< parts of particles to come
    Vector3 lastPosition;
    int64_t emittedTotal = 0;
    Emission lastEmit;
};

}  // namespace engine
