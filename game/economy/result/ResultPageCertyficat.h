#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}

/// A certificate that gets a stamp for each completed pass over all levels.
class ResultPageCertyficat : public engine::Component {
public:
    // Three of each
    std::vector<engine::Ref<engine::UiImage>> checkmarks;
    std::vector<engine::Ref<engine::SceneObject>> stempelAnim;
    engine::Ref<engine::SceneObject> toDisable, container;

    /// `id`: the pass, from 0.
    void ShowStempel(int id);

    void OnCreate() override;

private:
    void ShowChecked(int count) const;
    void HideStamps() const;
    engine::Routine Stamp(int id);
};
