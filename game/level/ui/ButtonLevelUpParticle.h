#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
class UiImage;
}

/// The burst on an upgrade button after an upgrade: pieces fly apart under a flash, then all fade.
class ButtonLevelUpParticle : public engine::Component {
public:
    engine::Ref<engine::UiImage> whitePlane;  ///< the flash
    Refs<engine::UiImage> whitePlanesTab;     ///< fade with it
    // Each piece with the place and the angles to which it flies.
    Refs<engine::SceneObject> particles;
    std::vector<engine::Vector3> particleLocalTargetPos;
    bool useRotation = false;
    std::vector<engine::Vector3> particleLocalTargetRot;  ///< degrees
    float lerpSpeed = 2;                                  ///< all is over after 3 s divided by it

    void Show();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void MovePieces() const;
    void SetPieceColor(const engine::Color& color) const;
    void Fade() const;

    Refs<engine::UiImage> particleImages;
    engine::Color c1 = engine::Color::White, c0;  ///< opaque and faded
    float factor = 0;                             ///< the flash has faded at 1, the pieces at 1.5
};
