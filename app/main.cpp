#include <cstdio>
#include <exception>

#include "app/Play.h"
#include "engine/core/Threads.h"

int main(int count, char** arguments) {
    int result = 2;
    try {
        const Options options = Options::Read(count, arguments);
        if (options.help) std::fputs(Options::Help, stdout);
        result = options.help ? 0 : Play(options);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "game: %s\n", fault.what());
    }
    engine::Workers::Join();
    return result;
}
