/*
 * Builds log lines by putting a colour tag before the text and the closing tag after it; the
 * public methods differ only in the colour.
 */
#pragma once
#include <string>

namespace MultiProject {

/// Colours for log lines that a console shows as rich text.
class ColorLog {
public:
    static std::string RedMessage(const std::string& text) { return Wrap("red", text); }
    static std::string OrangeMessage(const std::string& text) { return Wrap("orange", text); }
    static std::string YellowMessage(const std::string& text) { return Wrap("yellow", text); }
    static std::string GreenMessage(const std::string& text) { return Wrap("#47FF00", text); }
    static std::string BlueMessage(const std::string& text) { return Wrap("blue", text); }

private:
    // The text goes in unchanged, including tags it already holds.
    static std::string Wrap(const std::string& color, const std::string& text) {
        return "<color=" + color + ">" + text + "</color>";
    }
};

}  // namespace MultiProject
