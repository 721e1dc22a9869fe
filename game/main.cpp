#include "game/program.h"

#include <SDL_main.h> // on phones SDL has the true main, and calls this one

int main(int argc, char** argv) {
    return engine::RunApp(GameProgram(), std::span(argv, size_t(argc)).subspan(1));
}
