/*
 * Fills routes with walking people by copying templates. OnStart gathers the routes and persons,
 * makes peopleCountPerPath copies of every route with a random person on each, hides the templates
 * and then sets the copies moving. StartWalking measures how fast a route's clip moves its object
 * and adjusts the playback to the common walking speed.
 */
#include "game/level/scenery/PeopleSpawner.h"

#include "engine/math/Random.h"
#include "game/level/DefaultClip.h"
#include "game/vehicles/props/EnableRandomChild.h"

using namespace engine;

void PeopleSpawner::OnStart() {
    for (SceneObject* route : pathAnimsPrefabsParent->Children()) pathAnimsPrefabs.push_back(route);
    for (SceneObject* person : peoplePrefabsParent->Children()) peoplePrefabs.push_back(person);
    for (SceneObject* route : pathAnimsPrefabs)
        for (int i = 0; i < peopleCountPerPath; ++i) peoplesPaths.push_back(AddWalker(route));
    pathAnimsPrefabsParent->SetActive(false);
    peoplePrefabsParent->SetActive(false);
    // The list holds the copies route by route, so the remainder is the place on the route: with
    // 10 per route, entry 23 is number 3 on the third. A count of 0 leaves the list empty, and no
    // remainder is taken.
    for (size_t i = 0; i < peoplesPaths.size(); ++i) StartWalking(*peoplesPaths[i], int(i) % peopleCountPerPath);
}

SceneObject* PeopleSpawner::AddWalker(SceneObject* route) {
    SceneObject* path = Copy(route, Host());
    if (peoplePrefabs.empty()) return path;
    // The person becomes a child of the route copy and is carried along by its clip.
    const SceneObject* person = Copy(peoplePrefabs[Random::Shared().Range(0, int(peoplePrefabs.size()))], path);
    if (auto* look = person->Get<EnableRandomChild>()) look->EnableRandom();
    return path;
}

void PeopleSpawner::StartWalking(SceneObject& path, int number) const {
    auto* anim = path.Get<ClipPlayer>();
    const float routeSpeed = CalculatePathAnimTranslateSpeed(anim);
    ClipState* walk = anim ? DefaultClip(*anim) : nullptr;
    if (!walk) return;
    if (routeSpeed > 0)
        walk->speed = defaultTranslateSpeed / routeSpeed;
    else
        Log::Error("PeopleSpawner: the route " + path.Path() + " rests in its first frame");
    const float unevenness = Random::Shared().Range(-randomizeFactor, randomizeFactor);
    // Spreads the people over the clip: of 10, number 3 starts at 0.3, or at 0.33 with an
    // unevenness of 0.1. Number 0 starts at 0 whatever the unevenness.
    walk->SetNormalizedTime(1.0f / float(peopleCountPerPath) * float(number) * (1 + unevenness));
    anim->Play();
}

/// Measured over the clip's first frame.
float PeopleSpawner::CalculatePathAnimTranslateSpeed(ClipPlayer* anim) const {
    if (!anim) {
        Log::Error("Brakuje referencji do Animation.");
        return defaultTranslateSpeed;
    }
    const ClipState* state = DefaultClip(*anim);
    if (!state) return defaultTranslateSpeed;
    AnimationClip& clip = *state->Clip();
    const float frame = 1 / clip.frameRate;
    // Sampling really moves the object, so this has to happen before the walk is started. At 30
    // frames per second, a step of 0.1 metres gives 3 metres per second.
    clip.Sample(anim->Host(), 0);
    const Vector3 start = anim->Position();
    clip.Sample(anim->Host(), frame);
    return Distance(start, anim->Position()) / frame;
}

DESCRIBE(PeopleSpawner, Component) {
    FIELDS(pathAnimsPrefabsParent, peoplePrefabsParent, randomizeFactor, peopleCountPerPath, defaultTranslateSpeed);
}
