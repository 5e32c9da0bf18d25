#pragma once
#include "engine/scene/Component.h"

namespace Quorvane::CrossPromo::MockUI {

/// Stands for the page with all other apps where there is no web view: a button closes it.
class FullScreenHideMoreGamesMock : public engine::Component {
public:
    engine::Event<> Clicked;

    void OnCreate() override;

private:
    void OnButtonClicked();
};

}  // namespace Quorvane::CrossPromo::MockUI
