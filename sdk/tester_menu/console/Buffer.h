#pragma once
#include <algorithm>
#include <cstdint>
#include <vector>

namespace Quorvane::TesterGUI::Output {

/// The last `length` values in a ring; it allocates only when it is made.
template <class T>
class Buffer {
public:
    const int length;

    explicit Buffer(int size) : length(std::max(size, 1)), buffer(size_t(length)) {}

    void Add(T value) {
        buffer[size_t(writeIndex)] = value;
        lastAddedValue = std::move(value);
        writeIndex = (writeIndex + 1) % length;
        ++totalSamples;
    }
    /// 0 is the oldest one once the ring is full, else the first slot. Numbers beyond either end go round.
    const T& operator[](int index) const {
        const int64_t slot = (totalSamples > length ? int64_t(writeIndex) + index : index) % length;
        return buffer[size_t(slot < 0 ? slot + length : slot)];
    }
    int Count() const { return int(std::min<int64_t>(totalSamples, length)); }
    const T& LastAddedValue() const { return lastAddedValue; }
    /// The last added value stays.
    void Clear() {
        std::ranges::fill(buffer, T());
        writeIndex = 0;
        totalSamples = 0;
    }

private:
    std::vector<T> buffer;
    int writeIndex = 0;
    int64_t totalSamples = 0;
    T lastAddedValue{};
};

}  // namespace Quorvane::TesterGUI::Output
