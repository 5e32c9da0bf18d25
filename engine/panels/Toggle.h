#pragma once
#include "engine/panels/ValueElement.h"

namespace engine::panels {

/// A box to be ticked, with its title. It may hold further elements.
class Toggle : public ValueElement<bool> {
public:
    explicit Toggle(const std::string& title = "", const char* onMark = "✓", const char* offMark = "");

protected:
    void ShowValue() override;

private:
    const char *const onMark, *const offMark;
    const std::shared_ptr<TextElement> mark;
};

}  // namespace engine::panels
