#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiGraphic;
class UiRect;
}  // namespace engine

/// A burst of confetti over the screen, on real time. All pieces are made once.
class Window_Confetti : public engine::Component {
public:
    /// One piece. The window's centre is its origin.
    struct Confetti {
        bool used = false;
        engine::Ref<engine::SceneObject> go;
        engine::Ref<engine::UiRect> pieceRect;
        engine::Ref<engine::UiGraphic> image;
        engine::Vector2 anchoredPosition;
        engine::Vector3 euler;       ///< degrees; only z changes
        float eulerSpeed = 0;        ///< degrees per second
        engine::Vector2 moveAmount;  ///< units per second
        float minimumY = 0;
        float moveSpeedMultiplier = 1;

        void Launch(engine::Vector2 position, const engine::Color& color, engine::Vector2 sizeRange);
        void Fall(float seconds);
    };

    engine::Ref<engine::SceneObject> pfConfetti;  ///< template of a piece
    std::vector<engine::Color> colorArray;
    float SPAWN_TIMER_MAX = 0.033f;  ///< seconds
    int SPAWN_COUNT_MAX = 300;
    engine::Vector2 SIZE_RANGE{0.8f, 1.2f};

    /// Ignored while a burst is emitting.
    void Show(float duration);
    bool AllParticlesAreDisabled() const;
    /// The first free piece, or null.
    Confetti* GetConfetti();
    void SpawnConfetti();

    void OnCreate() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    engine::Routine StopEmissionAfter(float seconds);
    void Emit(float seconds);

    engine::Ref<engine::UiRect> rectTrans;
    std::vector<Confetti> confettiTab;
    float spawnTimer = 0;
    float currentMoveSpeedMultiplier = 0;
    bool enableEmission = false;
};
