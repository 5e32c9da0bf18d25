#pragma once
#include <string>

/// Marks of settings that say how the authoring tools show them. The running game only carries them.
namespace MultiProject {

/// Opens a group of settings that can be folded away.
struct FoldableAttributeStart {
    std::string GroupName;
    bool FoldedOut = false;
};
struct FoldableAttributeEnd {
    std::string GroupName;
};

/// Shown only while another setting has this value.
struct VisiblePropertyAttribute {
    std::string IsVisibleInInspector;  ///< name of the other setting
    bool ShowWithValue = true;
};
struct DisablePropertyAttribute {};
struct LabelPropertyAttribute {
    std::string Label;
};

enum class HelpBoxMessageType { None, Info, Warning, Error };
struct HelpBoxAttribute {
    std::string Text;
    bool Selectable = false;
    HelpBoxMessageType MessageType = HelpBoxMessageType::None;
};

/// Names this family of classes; it holds nothing.
struct MultiProjectType {};

}  // namespace MultiProject
