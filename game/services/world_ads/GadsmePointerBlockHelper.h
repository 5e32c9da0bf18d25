#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

/// Keeps taps from ads in the world when they begin on the UI or on something that stands in front of the ad.
/// Billboards and immersive ads share it.
class GadsmePointerBlockHelper : public engine::Component {
public:
    /// Ads take no taps from now on, or do again.
    static inline engine::Static<engine::Event<bool>> IsPointerBlockEvent;

    /// The registered one; may be null.
    static GadsmePointerBlockHelper* Instance() { return instance; }
    /// Registers one, or without one the scene's; this one rests until checking is switched on.
    void SetInstance(GadsmePointerBlockHelper* blocker);
    /// It works while one of the two kinds of ads wants it.
    void EnableCheckingInput(bool state, bool itsGadsme);
    // Orthographic cameras don't count.
    void UpdateGadsmeCamera(engine::Camera* camera);
    void UpdateGoogleImmersiveCamera(engine::Camera* camera);

    void OnUpdate() override;
    void OnDestroy() override;

private:
    bool IsCovered() const;
    void Unblock();

    static inline engine::Static<engine::Ref<GadsmePointerBlockHelper>> instance;

    engine::Ref<engine::Camera> gadsmeCamera, googleImmersiveCamera;
    bool wasDownAndBlock = false;
    bool canCallUnblockTouches = false;  ///< the finger was lifted a moment ago
    int waitFramesToUnblockTouches = 3;
    bool statusGadsme = false, statusGoogleImmersive = false;
};
