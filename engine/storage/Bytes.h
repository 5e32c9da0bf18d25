#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<uint8_t>;

/// Bytes to read from, given as a list or as a text. Lives for one call.
struct ByteView : std::span<const uint8_t> {
    ByteView() = default;
    ByteView(std::span<const uint8_t> bytes) : span(bytes) {}
    ByteView(const Bytes& bytes) : span(bytes) {}
    ByteView(std::string_view text) : span(reinterpret_cast<const uint8_t*>(text.data()), text.size()) {}
    ByteView(const std::string& text) : ByteView(std::string_view(text)) {}
    ByteView(const char* text) : ByteView(std::string_view(text)) {}

    std::string_view AsText() const { return {reinterpret_cast<const char*>(data()), size()}; }
};

}  // namespace engine
