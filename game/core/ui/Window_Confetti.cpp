/*
 * Runs a confetti burst from a fixed pool of pieces. Show turns emission on and enables the
 * component, and a routine turns emission off after the duration. Each frame OnUpdate moves the
 * used pieces before it emits new ones. Once emission is off and the last piece has dropped out of
 * the window, the component disables itself until the next Show.
 */
#include "game/core/ui/Window_Confetti.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/UiGraphic.h"

using namespace engine;

namespace {
constexpr float NormalSpeed = 1;

/// Slows a burst down; it never quite comes to rest at the normal speed by itself.
float Slowed(float multiplier, float share) {
    // The target lies below NormalSpeed so that the value passes 1 and the callers' checks end the
    // slowing; aimed at 1 it would only creep closer.
    return Lerp(multiplier, 0.95f, share);
}
}  // namespace

void Window_Confetti::OnCreate() {
    rectTrans = UiRect::Of(Host());
    currentMoveSpeedMultiplier = 6;
    confettiTab.resize(size_t(SPAWN_COUNT_MAX));
    for (Confetti& piece : confettiTab) {
        piece.go = Copy(pfConfetti.Get(), Host());
        piece.go->SetActive(false);
        piece.pieceRect = UiRect::Of(piece.go);
        piece.image = piece.go->Get<UiGraphic>();
    }
}

void Window_Confetti::Show(float duration) {
    if (std::exchange(enableEmission, true)) return;
    SetEnabled(true);
    StartRoutine(StopEmissionAfter(duration), "", WhenHidden::GoOn);  // a window hidden meanwhile would never stop
}

Routine Window_Confetti::StopEmissionAfter(float seconds) {
    co_await RealSeconds(seconds);
    enableEmission = false;
}

void Window_Confetti::OnUpdate() {
    const float seconds = Clock::UnscaledFrameTime();
    for (Confetti& piece : confettiTab)
        if (piece.used) piece.Fall(seconds);
    if (enableEmission)
        Emit(seconds);
    else if (AllParticlesAreDisabled())
        SetEnabled(false);
    if (currentMoveSpeedMultiplier > NormalSpeed)
        currentMoveSpeedMultiplier = Slowed(currentMoveSpeedMultiplier, 2 * seconds);
}

void Window_Confetti::Emit(float seconds) {
    spawnTimer -= seconds;
    if (spawnTimer > 0) return;
    // Added rather than set, so that lateness carries over: from -0.01 the timer goes on at 0.023.
    spawnTimer += SPAWN_TIMER_MAX;
    // The speed also sets the number of pieces: 5.2 makes six, and from 1 downwards it is one.
    for (int i = CeilToInt(currentMoveSpeedMultiplier); i > 0; --i) SpawnConfetti();
}

bool Window_Confetti::AllParticlesAreDisabled() const {
    return std::ranges::none_of(confettiTab, &Confetti::used);
}

Window_Confetti::Confetti* Window_Confetti::GetConfetti() {
    const auto free = std::ranges::find(confettiTab, false, &Confetti::used);
    return free == confettiTab.end() ? nullptr : &*free;
}

void Window_Confetti::SpawnConfetti() {
    Confetti* piece = GetConfetti();
    // With the whole pool in the air the piece is simply left out.
    if (!piece) return;
    Random& random = Random::Shared();
    // In a window of 1000 by 600, pieces start at y 300 with x between -500 and 500, and are done
    // below y -300.
    const Vector2 half = rectTrans->Size() / 2;
    const Vector2 start{random.Range(-half.x, half.x), half.y};
    const Color color = colorArray.empty() ? Color::White : colorArray[size_t(random.Range(0, int(colorArray.size())))];
    piece->minimumY = -half.y;
    piece->moveSpeedMultiplier = currentMoveSpeedMultiplier;
    piece->Launch(start, color, SIZE_RANGE);
}

void Window_Confetti::Confetti::Launch(Vector2 position, const Color& color, Vector2 sizeRange) {
    Random& random = Random::Shared();
    used = true;
    go->SetActive(true);
    pieceRect->SetAnchorOffset(anchoredPosition = position);
    pieceRect->SetSize(pieceRect->Size() * random.Range(sizeRange.x, sizeRange.y));
    euler = {0, 0, random.Range(0.0f, 360.0f)};
    go->SetLocalAngles(euler);
    eulerSpeed = random.Range(100.0f, 200.0f) * (random.Range(0, 2) == 0 ? 1 : -1);
    moveAmount = {0, random.Range(-450.0f, -300.0f)};
    if (image) image->color = color;
}

void Window_Confetti::Confetti::Fall(float seconds) {
    anchoredPosition += moveAmount * moveSpeedMultiplier * seconds;
    // The lower bound stops the piece at exactly 1. In a frame of 1/60 s a multiplier of 6 drops
    // to about 5.79.
    if (moveSpeedMultiplier > NormalSpeed)
        moveSpeedMultiplier = std::max(NormalSpeed, Slowed(moveSpeedMultiplier, 2.5f * seconds));
    pieceRect->SetAnchorOffset(anchoredPosition);
    euler.z += eulerSpeed * seconds;
    go->SetLocalAngles(euler);
    if (anchoredPosition.y >= minimumY) return;
    // From here on GetConfetti can hand the piece out again.
    used = false;
    go->SetActive(false);
}

DESCRIBE(Window_Confetti, Component) {
    FIELDS(pfConfetti, colorArray, SPAWN_TIMER_MAX, SPAWN_COUNT_MAX, SIZE_RANGE);
    OPERATIONS(Show);
    NEEDS(UiRect);
}
