#pragma once
#include <string>

#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI {

/// A panel of the tester menu. Any class that implements this and can be made without arguments is found by the menu:
///
///     DESCRIBE(TimeFoldout, ITesterGUIFoldout) {}
///
/// One object of each class lives as long as the menu service.
class ITesterGUIFoldout {
public:
    virtual ~ITesterGUIFoldout() = default;

    /// The title. Panels are sorted and remembered by it: it never changes.
    virtual std::string Name() const = 0;
    /// Called once each time the menu has been opened, with a new factory for a new empty section.
    /// The factory and those that it makes live until the menu is opened the next time: the handlers of elements may
    /// refer to them, the panel itself keeps an `engine::Ref`. Errors are shown in the section.
    virtual void FillContent(IElementFactory& factory) = 0;
};

/// For panels that work while the menu is closed, too.
class IStartOnTesterGUIServiceInitialize {
public:
    virtual ~IStartOnTesterGUIServiceInitialize() = default;

    /// Right after the panel has been made.
    virtual void OnInitialize() = 0;
    /// The menu service stops.
    virtual void OnDeinitialize() = 0;
};

/// Mark of a panel class: whether it is shown when the configuration says nothing. It also holds for derived classes.
/// Classes without it are shown.
struct DefaultVisibilityAttribute {
    bool enabledByDefault;
};

}  // namespace Quorvane::TesterGUI
