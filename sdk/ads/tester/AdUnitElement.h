#pragma once
#include "sdk/ads/core/IAdUnitControllerBase.h"
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Advertisements {
using IVisualElement = Elements::IGetVisualElement;
}

namespace Quorvane::Advertisements::TesterGUI {

/// Shows something of one ad unit, and rests while the section around it is closed.
class AdUnitElement : public Quorvane::TesterGUI::Advertisements::IVisualElement, public engine::Object {
public:
    /// Null when the service has no such unit.
    static IAdUnitControllerBase* FindController(const engine::Type& adResultType);

    void AttachToFoldoutWIthUpdates(engine::panels::Foldout& parent);

protected:
    /// Throws when there is no such unit.
    explicit AdUnitElement(const engine::Type& adResultType);

    const engine::Ref<IAdUnitControllerBase> controller;
    bool update = true;

private:
    void ParentToggled(bool, bool isOpen) { update = isOpen; }
};

}  // namespace Quorvane::Advertisements::TesterGUI
