/*
 * Sends a saved formation as one change_team event, whose properties are built in a callback.
 */
#include "services/analyzers/FormationAnalyzer.h"

#include "services/analyzers/LogHelpers.h"

namespace game::services {

void FormationAnalyzer::RequestSaveFormation(const data::UserFormation& data) {
    Send("change_team", [&] { return FormationLogHelper::GetFormationLog(data); });
}

}  // namespace game::services
