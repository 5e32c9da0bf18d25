#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One ordered record of what left the program: calls to the phone, outside services, store and network.
/// Tests read it. It keeps the last 10,000 entries and is never written to a file. Any thread.
class Journal {
public:
    enum class Kind { Java, Sdk, Http, Store, Device, Log };

    struct Entry {
        uint64_t number;
        Kind kind;
        std::string text;  ///< `Class.method(arg, "text", null)` or `GET url`
        uint64_t frame;
        bool mainThread;
    };

    static void Add(Kind kind, std::string_view text);
    /// A place in the record; `Since` gives what came after it.
    static uint64_t Mark();
    static std::vector<Entry> Since(uint64_t mark, std::initializer_list<Kind> kinds = {});
    /// Whether an entry since `mark` holds this text.
    static bool Has(std::string_view part, uint64_t mark = 0);
    static void Clear();
};

}  // namespace engine
