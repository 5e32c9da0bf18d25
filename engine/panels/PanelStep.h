#pragma once
#include "engine/panels/Document.h"

namespace engine::panels {

/// Moves the shown documents on by one frame: scheduled calls first, then the layout.
class PanelStep {
public:
    static void Run();

private:
    static void RunSchedules(Element& top, const std::shared_ptr<Element>& element);
    static void LayOut(Document& document);
    /// Those whose rectangle is another one than last told and who want to hear of it.
    static void CollectMoved(Element& element, std::vector<std::shared_ptr<Element>>& moved);
};

}  // namespace engine::panels
