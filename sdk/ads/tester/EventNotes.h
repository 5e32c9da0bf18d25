/*
 * Turns events of any signature into fixed lines of text. Each Add makes a small receiver with its
 * own copy of the write function, subscribes it and keeps it in `notes`.
 */
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace Quorvane::Advertisements::TesterGUI {

/// Writes a line for each event, for as long as it lives.
class EventNotes {
public:
    using Write = std::function<void(const std::string& line)>;

    explicit EventNotes(Write write) : write(std::move(write)) {}

    // `line` is stored as a pointer and not copied, so it must outlive the notes; string literals
    // do.
    template <class... Args>
    void Add(engine::Event<Args...>& event, const char* line) {
        const auto note = std::make_shared<EventNote>(write, line);
        event.Subscribe(note, &EventNote::Take<Args...>);
        notes.push_back(note);
    }

private:
    struct EventNote {
        Write write;
        const char* line;

        EventNote(Write write, const char* line) : write(std::move(write)), line(line) {}
        // Takes whatever the event carries and ignores it.
        template <class... Args>
        void Take(Args...) {
            write(line);
        }
    };

    const Write write;
    std::vector<std::shared_ptr<EventNote>> notes;
};

}  // namespace Quorvane::Advertisements::TesterGUI
