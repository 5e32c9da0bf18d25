/*
 * Recolours groups of particle systems and trails, and can put back the colours they had at first.
 * Init stores those colours once, before either refresh method writes new ones. A blend runs
 * between the stored colours and the ground's, not from what is shown at the moment, so repeated
 * calls do not drift. The stored lists are read by index, so a group's particles and trails must
 * keep their order and length after Init.
 */
#include "game/level/variants/ObjectsPerLevel.h"
#include "game/core/particles/MinMaxGradientUtils.h"
#include "game/core/utils/Extensions.h"

using namespace engine;
using Group = ObjectsPerLevel::ParticlesColorParams;

void ObjectsPerLevel::ParticlesColorEnumParams::SetAdditionalParticles(bool state) {
    // The state starts at -1, which is neither 0 nor 1, so the first call goes through even if it
    // is for off.
    if (additionalParticlesState == int(state)) return;
    additionalParticlesState = state;
    for (ParticleSystem* system : additionalParticles)
        if (system) system->emitting = state;
}

/// At the object; how the strip fades along its way is left out.
static Color ColorOf(const Trail& trail) {
    return (trail.startColor * trail.gradient.Evaluate(0)).WithAlpha(trail.startColor.a);
}

/// The whole strip in one colour, fading as before.
static void Paint(Trail& trail, const Color& color) {
    // White is neutral in the product that ColorOf forms, so startColor alone gives the colour.
    Extensions::SetColor(trail.gradient, Color::White);
    trail.startColor = color;
}

int Group::Init() {
    if (isValueReaded == 1) return int(particles.size());
    isValueReaded = 1;
    for (const ParticleSystem* system : particles) {
        // A missing system still gets an entry, so that index i means the same system in each
        // list.
        defStartColor.push_back(system ? system->startColor : ColorSetting());
        defColorOverLifetime.push_back(system ? system->colorOverLifetime : ColorSetting());
    }
    for (ParticlesColorEnumParams& ground : colorForEnums) ground.SetAdditionalParticles(false);
    for (const Trail* trail : trails) defTrailColor.push_back(trail ? ColorOf(*trail) : Color::White);
    return int(particles.size());
}

void Group::RefreshPartciles(bool state) {
    Init();
    for (size_t i = 0; i < particles.size(); ++i) {
        ParticleSystem* system = particles[i];
        if (!system) continue;
        system->startColor = state ? startColor : defStartColor[i];
        system->colorOverLifetime = state ? colorOverLifetime : defColorOverLifetime[i];
    }
    for (size_t i = 0; i < trails.size(); ++i)
        if (trails[i]) Paint(*trails[i], state ? startColor.colorMax : defTrailColor[i]);
}

// On the way to a ground, 0.25 gives a quarter of its colours; on the way back, three quarters are
// left. A group with no entry for the ground is not touched.
void Group::RefreshPartcilesForEnum(bool state, ParticleCustomTypeEnum type, float percentage_0_1) {
    if (!HasColorForEnum(type)) return;
    Init();
    TrySetAdditionalParticles(type, state);
    const ColorSetting start = GetStartColor(type), later = GetColorOverLifetime(type);
    const auto blend = [&](const ColorSetting& own, const ColorSetting& ground) {
        return state ? MinMaxGradientUtils::Lerp(own, ground, percentage_0_1)
                     : MinMaxGradientUtils::Lerp(ground, own, percentage_0_1);
    };
    for (size_t i = 0; i < particles.size(); ++i) {
        ParticleSystem* system = particles[i];
        if (!system) continue;
        system->startColor = blend(defStartColor[i], start);
        system->colorOverLifetime = blend(defColorOverLifetime[i], later);
    }
    // The ground's part: 0.25 on the way back gives 0.75. It is clamped because a timed change can
    // hand in slightly more than 1.
    const float share = Clamp01(state ? percentage_0_1 : 1 - percentage_0_1);
    for (size_t i = 0; i < trails.size(); ++i)
        if (trails[i]) Paint(*trails[i], Lerp(defTrailColor[i], start.colorMax, share));
}

// The first entry wins if a ground is listed twice. The pointer leads into colorForEnums and holds
// until that vector changes.
const ObjectsPerLevel::ParticlesColorEnumParams* Group::Find(ParticleCustomTypeEnum type) const {
    const auto found = std::ranges::find(colorForEnums, type, &ParticlesColorEnumParams::particleCustomType);
    return found == colorForEnums.end() ? nullptr : &*found;
}

const ColorSetting& Group::GetStartColor(ParticleCustomTypeEnum type) const {
    const ParticlesColorEnumParams* ground = Find(type);
    return ground ? ground->startColor : startColor;
}

const ColorSetting& Group::GetColorOverLifetime(ParticleCustomTypeEnum type) const {
    const ParticlesColorEnumParams* ground = Find(type);
    return ground ? ground->colorOverLifetime : colorOverLifetime;
}

void Group::TrySetAdditionalParticles(ParticleCustomTypeEnum type, bool state) {
    // Searches by itself, as Find gives a const entry and this one is changed.
    const auto found = std::ranges::find(colorForEnums, type, &ParticlesColorEnumParams::particleCustomType);
    if (found != colorForEnums.end()) found->SetAdditionalParticles(state);
}

void Group::TryPlayParticlesOnGameplayStart() const {
    if (!playOnStart) return;
    for (ParticleSystem* system : particles) {
        if (!system) continue;
        system->playOnActivate = true;
        system->Play();
    }
    for (Trail* trail : trails)
        if (trail) trail->emitting = true;
}
