// sounds RECIPES FOLDER   makes an Ogg file of each line
#include <cstdio>

#include "Recipes.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: sounds RECIPES FOLDER\n");
        return 2;
    }
    try {
        for (const auto& effect : sounds::Cook(argv[1], sounds::ReadFile(argv[1])))
            sounds::WriteOgg(std::string(argv[2]) + "/" + effect.name + ".ogg", effect.recording);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
