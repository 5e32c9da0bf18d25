#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// A figure that its clips move until a hit makes it a free body.
class AnimatedFigure : public engine::Component {
public:
    std::vector<std::string> animationsNames;  ///< one of them at a time

    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> coll;

protected:
    void FindOwnBody();
    /// Moved by nothing else, stopping nobody.
    void Hold() const;
    void Free();
    /// The default clip when there are no names.
    void PlayRandom(const std::string& defaultName = "") const;
    static bool IsReleaser(const engine::Collider& other);
};
