#pragma once

#include <string>
#include <vector>

#include "platform/record/Enum.h"

namespace game::screens {

// The phases of the start-up, and how far each is along the overall bar.
ENUM(DownloadSequenceState, Login = 0, FileCheck = 1, Loading = 2, AssetCheck = 3, Loading2 = 4, Max = 5);

// One phase, made of steps that are started and ended by their keys.
struct DownloadSequenceDefinition {
    struct SubStep {
        std::string Key;
        float Weight = 1;  // its share of the phase
    };

    DownloadSequenceState State = DownloadSequenceState::Login;
    std::string DisplayTextKey;
    bool UseVisualProgress = true;  // the bar runs after the progress; otherwise it tells it in percent
    std::vector<SubStep> SubSteps;

    float TotalWeight() const;
    const SubStep* Find(std::string_view key) const;  // none when unknown

    static DownloadSequenceDefinition LoginSequence();
    static DownloadSequenceDefinition FileCheckSequence();
    static DownloadSequenceDefinition LoadingSequence();
    static DownloadSequenceDefinition AssetCheckSequence();
    static DownloadSequenceDefinition Loading2Sequence();
    static DownloadSequenceDefinition MaxSequence();
};

}  // namespace game::screens
