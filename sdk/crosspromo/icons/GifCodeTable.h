#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Quorvane::CrossPromo::Codecs {

/// The strings of colour indices that the codes of a GIF picture stand for.
class GifCodeTable {
public:
    static constexpr int Size = 4096;

    /// Forgets all but the first codes, which stand for themselves.
    void Reset(int firstCodes) {
        if (firstCodes != first) {
            first = firstCodes;
            count = 0;
            end = 0;
            for (int code = 0; code < first; ++code) codes[Begin(1) + 1] = uint16_t(code);
        }
        count = first;  // nothing has changed these: a picture may well ask for this with every second code
        end = 2 * size_t(first);
    }
    int Count() const { return count; }
    std::span<const uint16_t> operator[](int code) const {
        const uint16_t* entry = &codes[indices[code]];
        return {entry + 1, entry[0]};
    }
    /// The next code stands for an earlier one's string with one more index. Only while there is room.
    void Add(int code, uint16_t last) {
        const size_t length = (*this)[code].size(), start = Begin(length + 1);
        std::copy_n(&codes[indices[code] + 1], length, &codes[start + 1]);
        codes[start + 1 + length] = last;
    }

private:
    size_t Begin(size_t length) {
        const size_t start = end;
        end += 1 + length;
        if (end > codes.size()) codes.resize(2 * codes.size());
        codes[start] = uint16_t(length);
        indices[count++] = start;
        return start;
    }

    int first = 0, count = 0;
    std::array<size_t, Size> indices;                             // where each string starts
    std::vector<uint16_t> codes = std::vector<uint16_t>(131072);  // each string behind its length
    size_t end = 0;
};

}  // namespace Quorvane::CrossPromo::Codecs
