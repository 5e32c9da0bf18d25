/*
 * Reads the options, plays, and gives the exit code: 0 after the help, otherwise that of Play.
 */
#include <cstdio>
#include <exception>
#include <fstream>
#include <iostream>

#include "app/Play.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

int main(int count, char** arguments) {
    // Stays 2 when Read or Play throws, because the assignment below is then not reached.
    int result = 2;
    try {
        const Options options = Options::Read(count, arguments);
        if (options.help) std::cout << std::ifstream(PROJECT_FOLDER "/app/help.txt").rdbuf();
        result = options.help ? 0 : Play(options);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "game: %s\n", fault.what());
    }
    engine::World::Restart();  // ends services and statics while all that they use is still there
    engine::Workers::Join();
    return result;
}
