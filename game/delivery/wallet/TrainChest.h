#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

/// A chest beside the path: a tap opens it and pays, once in each pass over the levels.
class TrainChest : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> chestAnimation;  ///< with the clip "Anim"; else the own one
    bool isOpen = false;

    void OpenChest();
    std::string GetPrefsKey() const;

    void OnStart() override;
};
