#pragma once
#include "engine/scene/Component.h"
#include "sdk/tester_menu/launcher/CornerDrag.h"

namespace Quorvane::WebConfigurator::Testing {

/// A hidden menu that uploads the stored patch. One drag of a finger through the corners of the screen shows or hides
/// it.
class SecretTestMenu : public engine::Component {
public:
    static constexpr float CornerSize = 0.2f;

    /// Corners in order; the same one counts again after the finger has left it.
    std::string sequence = "BR;BR;BR;BR;BR";

    void ShowSecretMenu();
    void HideSecretMenu();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDrawScreen() override;

private:
    void ReadSequence();

    std::string expected;  ///< "TL;BR;"; empty when the sequence can't be used
    std::string entered;   ///< by this drag
    TesterGUI::Launcher::CornerDrag drag;
    bool hidden = true;
};

}  // namespace Quorvane::WebConfigurator::Testing
