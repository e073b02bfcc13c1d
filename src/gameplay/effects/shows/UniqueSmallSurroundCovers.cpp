/*
 * Deals the cells of a cover sheet to the particles in random order. The cell numbers are shuffled
 * once per call and then handed out in turn, so RandomUniqueCovers has to run when the particles
 * already exist.
 */
#include "gameplay/effects/shows/UniqueSmallSurroundCovers.h"

#include <numeric>

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/ParticleSystem.h"

namespace gameplay {

void UniqueSmallSurroundCovers::TrySetActive() const {
    Object()->SetActive(app::Singleton::FeatureConfig()->LoadingScreenVFX.Config().IsSmallCoversEnabled);
}

void UniqueSmallSurroundCovers::RandomUniqueCovers() const {
    // At least one column and one row keep the divisions and the remainder below from dividing by
    // zero.
    const int columns = std::max(RoundToInt(_gridSize.x), 1), rows = std::max(RoundToInt(_gridSize.y), 1);
    std::vector<int> cells(static_cast<std::size_t>(columns * rows));
    std::iota(cells.begin(), cells.end(), 0);
    Random::Shuffle(cells);
    const float width = 1.0f / static_cast<float>(columns), height = 1.0f / static_cast<float>(rows);
    for (int particle = 0; particle < _smallCoversSystem->ParticleCount(); ++particle) {
        // In a grid of 4 by 2, cell 6 is row 1, column 2, so its rectangle starts at 0.5, 0.5 and
        // measures 0.25 by 0.5.
        const auto [row, column] = std::div(cells[static_cast<std::size_t>(particle) % cells.size()], columns);
        _smallCoversSystem->SetCell(
            particle, {static_cast<float>(column) * width, static_cast<float>(row) * height, width, height});
    }
}

void UniqueSmallSurroundCovers::Describe(TypeBuilder<UniqueSmallSurroundCovers>& t) {
    t.Base<Component>();
    t.Fields<&UniqueSmallSurroundCovers::_smallCoversSystem, &UniqueSmallSurroundCovers::_gridSize>();
}
REGISTER_COMPONENT(UniqueSmallSurroundCovers);

}  // namespace gameplay
