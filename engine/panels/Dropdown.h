#pragma once
#include "engine/panels/ScrollView.h"
#include "engine/panels/ValueElement.h"

namespace engine::panels {

/// One of several texts. A text that is no choice is kept with index -1.
///
/// While it is open, the second child of the topmost element is its popup: a scroll view of class "popup", in it an
/// element of class "popup-inner" with a row of class "popup-item" for each choice. A row has a label and, when it is
/// the chosen one, an element of class "popup-check". A choice or a press elsewhere closes it.
class Dropdown : public ValueElement<std::string> {
public:
    std::vector<std::string> choices;

    explicit Dropdown(const std::string& title = "");
    ~Dropdown() override;

    int Index() const;
    /// Outside the choices: -1 and an empty text.
    void SetIndex(int now);

protected:
    void ShowValue() override;

private:
    bool IsChosen(int at) const;
    void Open();
    void PlacePopup();
    void Close();

    const std::shared_ptr<TextElement> field;
    std::shared_ptr<ScrollView> popup;
    int index = -1;  ///< chosen by number, where several choices have the same text
};

}  // namespace engine::panels
