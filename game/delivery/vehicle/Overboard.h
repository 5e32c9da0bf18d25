#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// On a ship's body: passengers who fell into the sea swim after it in lifebelts until the next pier. Behind a plane
/// they hang on parachutes, and what a trailer has lost it drags along.
class Overboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> lifebelt;           ///< hidden; each swimmer gets a copy
    std::vector<engine::Ref<engine::SceneObject>> load;  ///< of a trailer, in place of passengers
    bool flies = false;                                  ///< through the air, as high as the plane
    int atOnce = 1;                                      ///< thrown out by each knock
    float seconds = 0;                                   ///< until they are back aboard; 0: at the next stop
    engine::Vector3 place{0, -0.75f, -9.5f};             ///< of the first one, in the own axes
    engine::Vector3 swings{-18, 0, 14};  ///< degrees: how it lies, and how it swings to both sides and rolls
    engine::Vector3 apart{0, 0, -3};     ///< from each to the next

    /// Throws the last passengers in; nothing happens without any.
    void Throw();

    void OnUpdate() override;

private:
    struct Swimmer {
        engine::Ref<engine::SceneObject> seat, figure;
        engine::Vector3 from;  ///< in the body's axes
        float time = 0;        ///< seconds since he fell
        float x = 0, y = 0;    ///< metres to the right of the path and above it
    };

    void ThrowOne();
    void Swim(Swimmer& swimmer, int number) const;
    /// How far he is from his seat, 0..1.
    float ShareOut(const Swimmer& swimmer) const;
    void ClimbAboard();

    std::vector<Swimmer> swimmers;
};
