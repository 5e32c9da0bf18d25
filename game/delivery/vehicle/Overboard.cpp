#include "game/delivery/vehicle/Overboard.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

static constexpr float FallTime = 1.1f;  // seconds

void Overboard::ThrowOne() {
    constexpr size_t most = 3;
    const auto* ship = Above<RailcarController>();
    const auto* game = TrainGameManager::Instance();
    if (!ship || swimmers.size() >= most || (game && game->loadingUnloadingMode)) return;
    const auto& seats = ship->seats.passengersObjects;
    const auto seat =
        std::find_if(seats.rbegin(), seats.rend(), [](SceneObject* who) { return who && who->IsActiveSelf(); });
    if (seat == seats.rend()) return;
    SceneObject* figure = Copy(seat->Get(), Host());
    figure->SetPose((*seat)->Position(), (*seat)->Rotation());
    (*seat)->SetActive(false);
    if (lifebelt) Copy(lifebelt, figure)->SetActive(true);
    PlaySfx(SfxClipType::ragdollHitUgh);
    swimmers.push_back({*seat, figure, figure->LocalPosition(), 0, figure->LocalPosition().x});
}

void Overboard::OnUpdate() {
    if (swimmers.empty()) return;
    const auto* game = TrainGameManager::Instance();
    if (game && game->loadingUnloadingMode) return ClimbAboard();
    for (size_t i = 0; i < swimmers.size(); ++i)
        if (swimmers[i].figure) Swim(swimmers[i], int(i));
}

/// On a long rope: he is late where the ship steers.
void Overboard::Swim(Swimmer& swimmer, int place) const {
    constexpr float highest = 6, behind = 9.5f, apart = 3, depth = -0.75f, rope = 1.6f;
    const float before = swimmer.time;
    swimmer.time += Clock::FrameTime();
    if (before < FallTime && swimmer.time >= FallTime) PlaySfx(SfxClipType::waterSplash);
    const float share = Clamp01(swimmer.time / FallTime);
    const float goal = Above<RailcarController>()->SteeredAside().Length() > 0
                           ? Host()->PointToLocal(Position() + Above<RailcarController>()->SteeredAside()).x
                           : 0;
    swimmer.x = Lerp(swimmer.x, goal, 1 - std::exp(-rope * Clock::FrameTime()));
    const float weave = 0.9f * std::sin(2.2f * swimmer.time + float(place));
    const Vector3 sea{swimmer.x + weave, depth + 0.22f * std::sin(7 * swimmer.time), -behind - apart * float(place)};
    Vector3 at = Lerp(swimmer.from, sea, share);
    at.y += 4 * highest * share * (1 - share);
    swimmer.figure->SetLocalPose(at,
                                 Quaternion::Euler(share < 1 ? 720 * share : -18, 0, 14 * std::sin(5 * swimmer.time)));
}

void Overboard::ClimbAboard() {
    for (Swimmer& swimmer : swimmers) {
        if (swimmer.seat) swimmer.seat->SetActive(true);
        if (swimmer.figure) Destroy(swimmer.figure);
    }
    swimmers.clear();
}

DESCRIBE(Overboard, Component) {
    FIELDS(lifebelt);
}
