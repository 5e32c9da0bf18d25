/*
 * Plays a burst that is prepared once and can be shown again and again. OnCreate collects the
 * images and colours and hides the object; Show puts the pieces back in the middle and activates
 * it. From then on OnUpdate moves and fades everything by factor, until it switches the object off
 * and so stops its own updates.
 */
#include "game/level/ui/ButtonLevelUpParticle.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiImage.h"

using namespace engine;

void ButtonLevelUpParticle::OnCreate() {
    // Stays parallel to particles; a piece without an image leaves an empty entry, which
    // SetPieceColor skips.
    for (const auto& piece : particles) particleImages.push_back(piece->Get<UiImage>());
    c1 = whitePlane->color;
    c0 = c1.WithAlpha(0);
    if (auto* image = Get<UiImage>()) image->color.a = 1;
    Host()->SetActive(false);
}

void ButtonLevelUpParticle::Show() {
    Host()->SetActive(true);
    for (const auto& piece : particles) {
        piece->SetLocalPosition({});
        if (useRotation) piece->SetLocalRotation({});
    }
    SetPieceColor(c1);
    whitePlane->color = c1;
    factor = 0;
}

void ButtonLevelUpParticle::OnUpdate() {
    MovePieces();
    // At lerpSpeed 2 it grows by 1 a second: the flash is gone after 1 s, while the pieces fade
    // from 0.5 s to 1.5 s.
    factor += lerpSpeed * 0.5f * Clock::FrameTime();
    Fade();
    if (factor > 1.5f) Host()->SetActive(false);
}

void ButtonLevelUpParticle::MovePieces() const {
    const float share = lerpSpeed * Clock::FrameTime();
    for (size_t i = 0; i < particles.size(); ++i) {
        SceneObject& piece = *particles[i];
        // Each frame covers a share of the way that is left, 4% at lerpSpeed 2 and 0.02 s, so
        // pieces slow down as they near their targets. The target list needs an entry for each
        // piece, or at() throws.
        piece.SetLocalPosition(Lerp(piece.LocalPosition(), particleLocalTargetPos.at(i), share));
        if (!useRotation) continue;
        const Quaternion target = Quaternion::Euler(particleLocalTargetRot.at(i));
        piece.SetLocalRotation(Blend(piece.LocalRotation(), target, share));
    }
}

void ButtonLevelUpParticle::SetPieceColor(const Color& color) const {
    for (const auto& image : particleImages)
        if (image) image->color = color;
}

void ButtonLevelUpParticle::Fade() const {
    if (factor <= 1) {
        whitePlane->color = Lerp(c1, c0, factor);
        for (const auto& image : whitePlanesTab)
            if (image) image->color.a = whitePlane->color.a;
    }
    if (factor >= 0.5f) SetPieceColor(Lerp(c1, c0, factor - 0.5f));
}

DESCRIBE(ButtonLevelUpParticle, Component) {
    FIELDS(whitePlane, whitePlanesTab, particles, particleLocalTargetPos, useRotation, particleLocalTargetRot,
           lerpSpeed);
    OPERATIONS(Show);
}
