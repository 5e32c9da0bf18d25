#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/math/Shapes.h"
#include "sdk/foundation/core/ICoreService.h"

namespace engine::panels {
class Document;
}

namespace Quorvane::TesterGUI {

/// The menu for testers.
class ITesterGUIService : public ICoreService {
public:
    engine::Event<bool> OnVisibilityChanged;
    engine::Event<> Hidden;

    /// Each time the menu's document is shown.
    virtual void AttachToDocument(engine::panels::Document& document) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
    /// On the status line; only while the menu is visible.
    virtual void DisplayStatus(const std::string& message) = 0;

    virtual void ShowFPSCounter() = 0;
    virtual void HideFPSCounter() = 0;
    virtual void PlaceFPSMarker(const std::string& description) = 0;
    /// In fractions of the screen.
    virtual void SetFPSPosition(const engine::Rect& normalizedRect) = 0;
};

}  // namespace Quorvane::TesterGUI
