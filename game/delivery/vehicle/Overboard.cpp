/*
 * Throws copies of passengers or load pieces off a unit, drags them along behind it and later
 * shows the originals again. Throw hides an original and adds an entry to swimmers, OnUpdate moves
 * the entries, and ClimbAboard ends them together, either when the time is up or when loading or
 * unloading begins. An entry's index fixes its place in the row.
 */
#include "game/delivery/vehicle/Overboard.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

static constexpr float FallTime = 1.1f;  // seconds

void Overboard::Throw() {
    for (int i = 0; i < atOnce; ++i) ThrowOne();
}

void Overboard::ThrowOne() {
    constexpr size_t most = 3;
    const auto* ship = Above<RailcarController>();
    const auto* game = TrainGameManager::Instance();
    // At most three are out at a time: with two out and atOnce at 2, the second throw does
    // nothing.
    if (!ship || swimmers.size() >= most || (game && game->loadingUnloadingMode)) return;
    if (!load.empty() && !ship->railcarIsLoaded) return;
    const auto& seats = load.empty() ? ship->seats.passengersObjects : load;
    const auto seat =
        std::find_if(seats.rbegin(), seats.rend(), [](SceneObject* who) { return who && who->IsActiveSelf(); });
    if (seat == seats.rend()) return;
    SceneObject* figure = Copy(seat->Get(), Host());
    figure->SetPose((*seat)->Position(), (*seat)->Rotation());
    (*seat)->SetActive(false);
    if (lifebelt) Copy(lifebelt, figure)->SetActive(true);
    PlaySfx(load.empty() ? SfxClipType::ragdollHitUgh : SfxClipType::hitmetal);
    swimmers.push_back({*seat, figure, figure->LocalPosition(), 0, figure->LocalPosition().x});
}

void Overboard::OnUpdate() {
    if (swimmers.empty()) return;
    const auto* game = TrainGameManager::Instance();
    // The last one thrown decides for the whole group; those before him wait at their seats, where
    // ShareOut keeps them at 0.
    const bool areBack = seconds > 0 && swimmers.back().time >= seconds;
    if (areBack || (game && game->loadingUnloadingMode)) return ClimbAboard();
    for (size_t i = 0; i < swimmers.size(); ++i)
        if (swimmers[i].figure) Swim(swimmers[i], int(i));
}

float Overboard::ShareOut(const Swimmer& swimmer) const {
    // With 8 seconds he is halfway out at 0.55, fully out at 4 and halfway back at 7.45. With 0
    // seconds he stays out until ClimbAboard.
    const float time = seconds > 0 ? std::fmin(swimmer.time, seconds - swimmer.time) : swimmer.time;
    return Clamp01(time / FallTime);
}

/// On a long rope: he is late where the ship steers.
void Overboard::Swim(Swimmer& swimmer, int number) const {
    constexpr float highest = 6, rope = 1.6f;
    const float before = swimmer.time;
    swimmer.time += Clock::FrameTime();
    if (!flies && before < FallTime && swimmer.time >= FallTime)
        PlaySfx(load.empty() ? SfxClipType::waterSplash : SfxClipType::hitmetal);
    const float share = ShareOut(swimmer);
    // Swimmers exist only once ThrowOne has found a unit above, so the result is used without a
    // check.
    const Vector3 steered = Above<RailcarController>()->SteeredAside();
    const Vector3 goal = steered.Length() > 0 ? Host()->PointToLocal(Position() + steered) : Vector3::Zero;
    // The exponent keeps the lag the same at different frame rates.
    const float pull = 1 - std::exp(-rope * Clock::FrameTime());
    swimmer.x = Lerp(swimmer.x, goal.x, pull);
    if (flies) swimmer.y = Lerp(swimmer.y, goal.y, 2 * pull);
    const float weave = 0.9f * std::sin(2.2f * swimmer.time + float(number));
    const Vector3 sea =
        place + apart * float(number) + Vector3(swimmer.x + weave, swimmer.y + 0.22f * std::sin(7 * swimmer.time), 0);
    Vector3 at = Lerp(swimmer.from, sea, share);
    // A parabola over the straight line: 0 at both ends, 6 at a share of 0.5.
    at.y += 4 * highest * share * (1 - share);
    const float swing = std::sin(5 * swimmer.time);
    swimmer.figure->SetLocalPose(
        at, Quaternion::Euler(share < 1 ? 720 * share : swings.x, swings.y * swing, swings.z * swing));
}

void Overboard::ClimbAboard() {
    for (Swimmer& swimmer : swimmers) {
        if (swimmer.seat) swimmer.seat->SetActive(true);
        if (swimmer.figure) Destroy(swimmer.figure);
    }
    swimmers.clear();
}

DESCRIBE(Overboard, Component) {
    FIELDS(lifebelt, load, flies, atOnce, seconds, place, apart, swings);
}
