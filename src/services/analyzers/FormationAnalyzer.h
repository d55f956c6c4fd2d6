/*
 * Declares an interface with one call that reports a formation, and the final class that
 * implements it on top of the Analyzer base.
 */
#pragma once

#include "services/analyzers/Analyzer.h"

namespace game::data {
struct UserFormation;
}

namespace game::services {

struct IFormationAnalyzer {
    virtual ~IFormationAnalyzer() = default;
    virtual void RequestSaveFormation(const data::UserFormation& data) = 0;
};

class FormationAnalyzer final : public Implements<Analyzer, IFormationAnalyzer> {
public:
    void RequestSaveFormation(const data::UserFormation& data) override;
};

}  // namespace game::services
