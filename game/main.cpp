#include "game/program.h"

int main(int argc, char** argv) {
    return engine::RunApp(GameProgram(), std::span(argv, size_t(argc)).subspan(1));
}
