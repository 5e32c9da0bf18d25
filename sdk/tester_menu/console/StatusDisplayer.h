#pragma once
#include <optional>

#include "engine/panels/Document.h"
#include "engine/panels/Label.h"

namespace Quorvane::TesterGUI::Output {

/// The menu's status line: each message lights up and fades.
class StatusDisplayer {
public:
    /// For the document's present tree.
    explicit StatusDisplayer(engine::panels::Document& document);
    StatusDisplayer(const StatusDisplayer&) = delete;
    ~StatusDisplayer();

    void DisplayStatus(const std::string& message);

private:
    void Fade();

    static constexpr float targetOpacity = 0.4f;
    static constexpr float fadeSpeed = 2;  ///< phases a second of game time
    static constexpr engine::Color color{0, 9, 0.2f, 1};

    std::shared_ptr<engine::panels::Label> statusLabel;
    std::optional<engine::panels::ScheduledCall> previousItem;  ///< while a message fades
    float fadePhase = 0;
};

}  // namespace Quorvane::TesterGUI::Output
