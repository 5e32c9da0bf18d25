#pragma once
#include "engine/panels/Toggle.h"

namespace engine::panels {

/// A section that a click on its header opens and closes. Its value: whether it is open. It starts open.
class Foldout : public ValueElement<bool> {
public:
    const std::shared_ptr<Toggle> header;  ///< may hold further elements
    const std::shared_ptr<Element> content;

    explicit Foldout(const std::string& title = "");
    ~Foldout() override;

protected:
    Element& Inner() override { return *content; }
    void ShowValue() override;

private:
    explicit Foldout(std::shared_ptr<Toggle> header);
};

}  // namespace engine::panels
