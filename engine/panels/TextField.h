#pragma once
#include "engine/panels/ValueElement.h"

namespace engine::panels {

/// A line of text that the player types after a click on it. Return or a press elsewhere ends the typing.
class TextField : public ValueElement<std::string> {
public:
    explicit TextField(const std::string& title = "");

protected:
    void ShowValue() override;

private:
    void BeginTyping();
    void EndTyping();
    void ReadKeys();

    const std::shared_ptr<TextElement> line;
    bool isTyping = false;
};

}  // namespace engine::panels
