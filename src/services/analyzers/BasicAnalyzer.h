/*
 * Declares the interface through which registration and the end of the tutorial are reported, and
 * the analyzer that implements it.
 */
#pragma once

#include "data/definition/TutorialBattleSubStep.h"
#include "services/analyzers/Analyzer.h"

namespace game::services {

struct IBasicAnalyzer {
    virtual ~IBasicAnalyzer() = default;
    virtual void SendRegistrar(bool isPushEnable, bool isTrackingAuthorized,
                               const std::string& playerName) = 0;
    virtual void SendTutorialComplete() = 0;
};

// The start of the game and the end of its tutorial.
class BasicAnalyzer final : public Implements<Analyzer, IBasicAnalyzer> {
public:
    void SendRegistrar(bool isPushEnable, bool isTrackingAuthorized, const std::string& playerName) override;
    void SendTutorialComplete() override;
    // Not part of IBasicAnalyzer, so a caller needs the concrete class to reach it.
    void SendTutorialCompleteWithSubStep(data::TutorialBattleSubStep subStep);
};

}  // namespace game::services
