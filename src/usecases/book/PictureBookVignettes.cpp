/*
 * Answers questions about a vignette by walking its holes and reading their flags. Nothing is
 * cached, so a changed flag counts at the next call.
 */
#include "usecases/book/PictureBookVignettes.h"

#include <algorithm>

namespace game::usecases {

using Hole = PictureBookVignetteHole;

int PictureBookVignette::RegisteredCount() const {
    return static_cast<int>(std::ranges::count_if(DioramaHoles, &Hole::IsRegistered));
}
int PictureBookVignette::RegistrationRequiredCount() const {
    return static_cast<int>(std::ranges::count_if(DioramaHoles, &Hole::IsRegistrationRequired));
}
bool PictureBookVignette::IsCompleted() const {
    // True also for a vignette without holes, as all_of is on an empty range.
    return std::ranges::all_of(DioramaHoles, &Hole::IsRegistered);
}
bool PictureBookVignette::IsAllDiscovered() const {
    return std::ranges::all_of(DioramaHoles, &Hole::IsDiscovered);
}

PictureBookVignette::Holes PictureBookVignette::HolesOf(DioramaPlacementType type) const {
    Holes holes;
    std::ranges::copy_if(DioramaHoles, std::back_inserter(holes),
                         [type](const Hole& hole) { return hole.PlacementType == type; });
    return holes;
}

// Clears the mark of a registered hole that isn't discovered, and leaves RegistrationRequiredCount
// at 0.
void PictureBookVignette::UpdateDioramaHoleRegistered() {
    for (auto& hole : DioramaHoles) hole.IsRegistered = hole.IsDiscovered;
}

}  // namespace game::usecases
