/*
 * Holds the fixed tables of the start-up phases with their weighted steps. A step's share is its
 * weight divided by TotalWeight, so a weight matters only in relation to the others of its phase.
 */
#include "screens/title/DownloadSequenceDefinition.h"

#include <algorithm>
#include <numeric>

namespace game::screens {

// Starts from 0.0f to keep the sum a float: an int 0 would cut fractions such as the 0.5 of
// debuginfo. A phase without steps gives 0.
float DownloadSequenceDefinition::TotalWeight() const {
    return std::accumulate(SubSteps.begin(), SubSteps.end(), 0.0f,
                           [](float sum, const SubStep& step) { return sum + step.Weight; });
}

// Keys must match exactly. The pointer leads into SubSteps and is no longer valid once that list
// changes.
const DownloadSequenceDefinition::SubStep* DownloadSequenceDefinition::Find(std::string_view key) const {
    const auto found = std::ranges::find(SubSteps, key, &SubStep::Key);
    return found == SubSteps.end() ? nullptr : &*found;
}

// The weights add up to 28.5, so signin fills 4 / 28.5, about 14%, and rules with its 0 moves
// nothing.
DownloadSequenceDefinition DownloadSequenceDefinition::LoginSequence() {
    return {DownloadSequenceState::Login,
            "title_sequence_login",
            true,
            {{"signin", 4},
             {"login", 8},
             {"datalink", 1},
             {"userdata", 8},
             {"postprocess", 1},
             {"debuginfo", 0.5f},
             {"rules", 0},
             {"gdpr", 1},
             {"version_check", 1},
             {"analytics", 1},
             {"invitation", 1},
             {"prepare_resource", 2}}};
}

DownloadSequenceDefinition DownloadSequenceDefinition::FileCheckSequence() {
    return {
        DownloadSequenceState::FileCheck, "title_sequence_master_download", true, {{"master_download", 8}}};
}

DownloadSequenceDefinition DownloadSequenceDefinition::LoadingSequence() {
    return {DownloadSequenceState::Loading,
            "title_sequence_after_load",
            true,
            {{"marketplace", 2}, {"iaa", 1}, {"rewards", 1}}};
}

// The text key is empty because the percentage is shown instead. With a single step the weight
// cancels out: 10 / 10 fills the bar.
DownloadSequenceDefinition DownloadSequenceDefinition::AssetCheckSequence() {
    return {DownloadSequenceState::AssetCheck, "", false, {{"asset_download", 10}}};
}

DownloadSequenceDefinition DownloadSequenceDefinition::Loading2Sequence() {
    return {DownloadSequenceState::Loading2,
            "title_sequence_after_load",
            true,
            {{"battle_resume", 1.5f}, {"worldmap", 2.5f}}};
}

DownloadSequenceDefinition DownloadSequenceDefinition::MaxSequence() {
    return {DownloadSequenceState::Max, "title_sequence_after_load", true, {}};
}

}  // namespace game::screens
