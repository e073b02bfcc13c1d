// songs SCORE MUSIC.ogg [CHART.mid]   makes music, and a chart where somebody plays to it
// songs SCORE                         tells what sounds in each bar
#include <cstdio>
#include <filesystem>

#include "Chart.h"
#include "Piano.h"

int main(int argc, char** argv) {
    if (argc < 2 || argc > 4) {
        std::fprintf(stderr, "usage: songs SCORE [MUSIC.ogg [CHART.mid]]\n");
        return 2;
    }
    try {
        const std::string score = argv[1];
        const songs::Piece piece = songs::ReadScore(score, sounds::ReadFile(score));
        if (argc == 2) {
            std::fputs(songs::Overview(piece).c_str(), stdout);
            return 0;
        }
        double lastTile = piece.end;
        if (argc == 4) {
            sounds::WriteFile(argv[3], engine::WriteMidi(songs::MakeChart(piece)));
            lastTile = songs::PlacedTiles(piece).back().end;
        }
        auto music = songs::Play(piece, SOUND_FONT);
        sounds::EvenOut(music, -16);
        if (!piece.loops) {
            // A pass goes on until its music ends, and nobody likes to wait on an empty board.
            const double rungOut = std::min(sounds::EndOfSound(music), lastTile + 2.2);
            const double end = std::max(rungOut, lastTile + piece.tail * piece.unit);
            music.samples.resize(2 * size_t(end * sounds::Rate));
            sounds::FadeOut(music, 1.5);
        }
        sounds::WriteOgg(argv[2], music);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
