/*
 * Wires the first button found in the host's document to an end of the page: a tap raises Clicked,
 * then destroys the host.
 */
#include "sdk/crosspromo/views/FullScreenHideMoreGamesMock.h"

#include "engine/core/Describe.h"
#include "engine/panels/Button.h"
#include "engine/panels/Document.h"
#include "engine/scene/Scenes.h"

namespace Quorvane::CrossPromo::MockUI {

void FullScreenHideMoreGamesMock::OnCreate() {
    engine::Scenes::Keep(Host());
    auto* document = Host()->Get<engine::panels::Document>();
    const auto root = document ? document->Root() : nullptr;
    const auto button = root ? root->Find<engine::panels::Button>() : nullptr;
    // With no document, root or button nothing is subscribed, and no tap can close the page.
    if (button) button->clicked.Subscribe(this, &FullScreenHideMoreGamesMock::OnButtonClicked);
}

void FullScreenHideMoreGamesMock::OnButtonClicked() {
    // Raised before the host goes, since this component and its event belong to it.
    Clicked.Raise();
    Destroy(Host());
}

DESCRIBE(FullScreenHideMoreGamesMock, engine::Component) {}

}  // namespace Quorvane::CrossPromo::MockUI
