#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text3D;
}

/// The vehicle's destination sign: the number of the line stands, its name runs through.
class BusTextController : public engine::Component {
public:
    engine::Ref<engine::Text3D> textMesh;
    float letterDelay = 0.15f, waitTime = 5;  ///< seconds: for each letter, after each pass
    int visibleLetters = 0;                   ///< width of the sign; of the running part once it has its text
    bool debugTxt = false;

    std::u32string prefixText, fullText;  ///< standing and running part
    bool isScrolling = false;
    std::u32string currentText;  ///< what is seen of the running part

    void SetText(const std::string& text);

    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void ShowLine();
    void HandleLanguage(const std::string&) { ShowLine(); }
    engine::Routine ScrollText();
    void ShowWindow();
};
