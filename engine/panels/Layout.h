#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/panels/Style.h"

namespace engine::panels {

class Element;

/// Styles all elements of a kind ("Button"), a class (".valueCopy") or a name ("#statusBar").
struct StyleRule {
    std::string of;
    Style style;
};

/// One element of a layout with what stands below it.
struct LayoutNode {
    std::string kind;  ///< any class that derives Element; empty: a plain one
    std::string name;
    std::vector<std::string> classes;
    std::string text;
    Style style;
    std::vector<LayoutNode> children;
};

/// What a document shows: a tree of elements and a style sheet. Later rules win.
class Layout : public Asset {
public:
    LayoutNode root;
    std::vector<StyleRule> rules;

    std::shared_ptr<Element> Build() const;

private:
    static std::shared_ptr<Element> Build(const LayoutNode& node);
};

}  // namespace engine::panels
