#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Button;
class UiImage;
class UiText;
}  // namespace engine

/// One kind of unit on the composition board.
class TrainManagerButton : public engine::Component {
public:
    engine::Ref<engine::Button> buttonName, buttonAdd, buttonDec;
    engine::Ref<engine::UiImage> railcarIcon;
    engine::Ref<engine::UiText> railcarName, railcarOwnedCounter, railcarUsedCounter;
    engine::Ref<engine::SceneObject> ownedObject, usedOwned;  ///< else children 2 and 3 of `buttonName`
    engine::Ref<engine::SceneObject> notOwnedObject;          ///< optional

    void SetOwnedState(bool isOwned);
};
