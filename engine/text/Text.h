#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Texts are UTF-8 everywhere. Bytes that are none count as U+FFFD.
namespace engine {

struct Text {
    /// A file's or an answer's bytes as UTF-8: a byte-order mark (UTF-8, 16 or 32) decides, else they are UTF-8.
    static std::string Decode(std::string_view bytes);
};

std::u32string ToPoints(std::string_view text);
std::string FromPoints(std::u32string_view points);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

/// Characters as most rules of the game count them: in UTF-16 units.
size_t Length16(std::string_view text);
/// The first n units; half a pair is left out.
std::string Cut16(std::string_view text, size_t n);
/// The first n code points.
std::string CutPoints(std::string_view text, size_t n);

/// The same number in every process and on every device: stored keys and file names depend on it.
int32_t Hash32(std::string_view text);

/// For drawing from left to right: right-to-left letters in their shapes and turned round, paragraph by paragraph.
/// A second pass would turn them back.
std::string VisualOrder(std::string_view text);

}  // namespace engine
