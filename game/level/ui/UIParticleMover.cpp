/*
 * Sends bursts of pooled images from one area to another. Play calls back the burst under way and
 * launches new images; each is taken from the pool, placed, listed in flights and moved by its own
 * routine through delay, scatter, rest and travel. On arrival it goes back to the pool or stays
 * listed until the next burst. An image in use belongs in flights and a free one in pool, and the
 * methods that move it between them keep the two apart.
 */
#include "game/level/ui/UIParticleMover.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/UiImage.h"

using namespace engine;

static void Warn(const std::string& text) {
    Log::Warning("[UIPArticleMover] " + text);
}

void UIParticleMover::OnCreate() {
    if (!particlesParent) Warn("Brakuje particlesParent – ustaw przed użyciem.");
    Prewarm(poolPrewarm);
}

void UIParticleMover::OnStart() {
    if (playOnStart) Play();
}

void UIParticleMover::OnDestroy() {
    // The images hang below particlesParent, which needn't belong to this object, so they are
    // destroyed one by one, whether free or in flight.
    for (const auto& image : pool)
        if (image) Destroy(image->Host());
    for (const Flight& flight : flights)
        if (flight.image) Destroy(flight.image->Host());
}

// The pool

void UIParticleMover::Prewarm(int count) {
    if (!particlesParent) return;
    for (int i = 0; i < count; ++i) ReturnToPool(CreateGraphic());
}

UiImage* UIParticleMover::CreateGraphic() {
    SceneObject* parent = particlesParent->Host();
    SceneObject* object = particlePrefab ? Copy(particlePrefab, parent) : SceneObject::Create("UIParticle", parent);
    UiImage* image = object->GetOrAdd<UiImage>();
    if (particleSprite) image->sprite = particleSprite;
    // Flying images would otherwise catch presses meant for the controls beneath them.
    image->takesPointer = false;
    object->SetActive(false);
    ++totalAllocated;
    return image;
}

void UIParticleMover::ReturnToPool(UiImage* image) {
    // An image may have been destroyed while it was in flight; it is then simply dropped.
    if (!image) return;
    // Undoes the fade at the end of the flight.
    image->color.a = 1;
    image->Host()->SetParent(particlesParent->Host(), Keep::Local);
    image->Host()->SetActive(false);
    pool.push_back(image);
}

UiImage* UIParticleMover::GetFromPool() {
    // Entries whose image has been destroyed in the meantime are thrown away until a live one
    // turns up.
    while (!pool.empty()) {
        const Ref<UiImage> image = pool.front();
        pool.pop_front();
        if (image) return image;
    }
    if (!poolAutoExpand) Warn("Pula pusta, a autoexpand wyłączony. Zwiększ 'poolPrewarm' albo włącz 'poolAutoExpand'.");
    if (poolHardCap > 0 && totalAllocated >= poolHardCap) {
        Warn("Osiągnięto poolHardCap – zwracam istniejący obiekt kosztem reuse.");
        // At the cap the newest flight gives up its image and the older ones fly on. With a cap
        // and prewarm of 30 and 50 particles, launches 31 to 50 all take over the image of the
        // launch before.
        if (!flights.empty()) {
            const Flight latest = flights.back();
            flights.pop_back();
            // Without this the old routine would go on moving the image against the new one.
            StopRoutine(latest.routine);
            if (latest.image) return latest.image;
        }
    }
    return CreateGraphic();
}

void UIParticleMover::PrepareGraphic(UiImage& image) const {
    if (particleSprite) image.sprite = particleSprite;
    image.color.a = 1;
    image.Host()->SetParent(particlesParent->Host(), Keep::Local);
    image.Host()->SetActive(true);
}

// A burst

bool UIParticleMover::ValidateSetup() const {
    if (!particlesParent)
        Log::Error("[UIPArticleMover] Ustaw 'particlesParent'.");
    else if (!startArea || !endArea)
        Log::Error("[UIPArticleMover] Ustaw 'startArea' i 'endArea'.");
    else if (particleCount <= 0)
        Warn("particleCount <= 0.");
    else
        return true;
    return false;
}

void UIParticleMover::Play() {
    // Checked before the old burst is called back, so a faulty setup leaves that one flying.
    if (!ValidateSetup()) return;
    CallBack();
    for (int i = 0; i < particleCount; ++i) Launch();
}

void UIParticleMover::CallBack() {
    // Routines stop first, or they would go on moving images that already lie in the pool.
    StopRoutines();
    for (size_t i = flights.size(); i-- > 0;) ReturnToPool(flights[i].image);
    flights.clear();
}

void UIParticleMover::Launch() {
    Random& random = Random::Shared();
    const Ref<UiImage> image = GetFromPool();
    PrepareGraphic(*image);
    const Vector2 start = GetRandomPointInArea(*startArea), end = GetRandomPointInArea(*endArea);
    const float scale = random.Range(1 - randomScale, 1 + randomScale);
    UiRect& rect = *image->Area();
    rect.Host()->SetLocalScale({scale, scale, scale});
    // Both anchors sit in the middle of the parent, so the offsets below count from there and the
    // parent's size doesn't stretch the image.
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetAnchorOffset(start);
    // With neither a base size nor a sprite, the image keeps the size it has.
    if (baseSize != Vector2::Zero)
        rect.SetSize(baseSize);
    else if (image->sprite)
        rect.SetSize(image->sprite->Area().Size());
    float delay = 0;
    if (useRandomStartDelay && startDelayMax > 0)
        delay = random.Range(startDelayMin, std::max(startDelayMin, startDelayMax));
    // Listed before its routine starts, because with no delay and all durations at 0 the routine
    // can arrive at once and look for this entry to remove.
    flights.push_back({image, {}});
    const RoutineHandle routine = StartRoutine(ParticleRoutine(image, start, end, delay));
    // If the flight is already over, the last entry belongs to another image and mustn't get this
    // handle.
    if (!flights.empty() && flights.back().image == image)
        flights.back().routine = routine;  // else it is there already
}

// An area of 200 by 100 gives x from -100 to 100 and y from -50 to 50. The point goes through
// world space because the area and particlesParent may have different parents.
Vector2 UIParticleMover::GetRandomPointInArea(const UiRect& area) const {
    const Vector2 half = area.Size() / 2;
    Random& random = Random::Shared();
    const float x = random.Range(-half.x, half.x), y = random.Range(-half.y, half.y);
    return particlesParent->Host()->PointToLocal(area.Host()->PointToWorld({x, y})).XY();
}

Routine UIParticleMover::ParticleRoutine(Ref<UiImage> image, Vector2 start, Vector2 end, float delay) {
    const Ref<UiRect> rect = image->Area();
    if (delay > 0) {
        // The image is already active at its starting point, so it is kept invisible until its
        // delay is over.
        image->color.a = 0;
        co_await Seconds(delay);
        image->color.a = 1;
    }
    const Vector2 scattered = start + Random::Shared().InCircle() * disperseRadius;
    for (float time = 0; time < disperseDuration;) {
        time += Clock::FrameTime();
        const float progress = disperseCurve.Evaluate(Clamp01(time / disperseDuration));
        rect->SetAnchorOffset(LerpFree(start, scattered, progress));
        co_await NextFrame();
    }
    // The curve needn't end at exactly 1, so the place is set outright. With a duration of 0 there
    // is no scatter and the flight leaves from the start.
    if (disperseDuration > 0) rect->SetAnchorOffset(scattered);
    if (idleDuration > 0) co_await Seconds(idleDuration);

    const Vector2 from = rect->AnchorOffset();
    const float fadeStart = Clamp01(1 - fadeOutPortion), alpha = image->color.a;
    for (float time = 0; time < travelDuration;) {
        time += Clock::FrameTime();
        const float share = Clamp01(time / travelDuration);
        rect->SetAnchorOffset(LerpFree(from, end, travelCurve.Evaluate(share)));
        // With a fadeOutPortion of 0.2 the fade begins at 0.8 of the flight; at 0.9 half of the
        // alpha is left.
        image->color.a = alpha * (1 - InverseLerp(fadeStart, 1, share));
        co_await NextFrame();
    }
    // Puts the image exactly on its goal, also when travelDuration is 0 and the loop is skipped.
    rect->SetAnchorOffset(end);
    if (returnToPoolOnArrive) Arrive(image);
}

void UIParticleMover::Arrive(UiImage* image) {
    ReturnToPool(image);
    // Has to go with the return to the pool: an entry left here would be pooled a second time by
    // CallBack, and two launches could then share one image.
    std::erase_if(flights, [image](const Flight& flight) { return flight.image == image; });
}

DESCRIBE(UIParticleMover, Component) {
    FIELDS(startArea, endArea, particlesParent, particleSprite, particlePrefab, baseSize, randomScale);
    FIELDS(disperseDuration, idleDuration, travelDuration, disperseRadius, disperseCurve, travelCurve, fadeOutPortion);
    FIELDS(particleCount, playOnStart, returnToPoolOnArrive, useRandomStartDelay, startDelayMin, startDelayMax);
    FIELDS(poolPrewarm, poolAutoExpand, poolHardCap);
    OPERATIONS(Play, Prewarm);
}
