#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// On a ship's body: passengers who fell into the sea swim after it in lifebelts until the next pier.
class Overboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> lifebelt;  ///< hidden; each swimmer gets a copy

    /// Throws the last passenger in; nothing happens without any.
    void ThrowOne();

    void OnUpdate() override;

private:
    struct Swimmer {
        engine::Ref<engine::SceneObject> seat, figure;
        engine::Vector3 from;  ///< in the body's axes
        float time = 0;        ///< seconds since he fell
        float x = 0;           ///< metres to the right of the path
    };

    void Swim(Swimmer& swimmer, int place) const;
    void ClimbAboard();

    std::vector<Swimmer> swimmers;
};
