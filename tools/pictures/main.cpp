// pictures ART OUT MARKS, see Bakery.h. Says nothing when all is well.
#include <cstdio>

#include "Bakery.h"
#include "Drawing.h"

int main(int argc, char** argv) {
    if (argc != 4) {
        std::fprintf(stderr, "usage: pictures ART OUT MARKS\n");
        return 2;
    }
    try {
        pictures::BakeAll(argv[1], argv[2], argv[3]);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
