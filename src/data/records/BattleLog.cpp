#include "data/records/BattleLog.h"

#include <algorithm>

#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(DestroyEnemy, DestroyEnemyElement, DestroyFieldBreakable, DestroyFieldBreakableElement, InGameLog,
        SurveyPointDetail, SurveyPoint, BattleStatusLog, SkillEffectLog::OptionParam, SkillEffectLog,
        BattleLog)

void SkillEffectLog::AddOptions(const std::string& key, const std::vector<std::string>& values) {
    auto option = std::ranges::find(options, key, &OptionParam::Key);
    if (option == options.end()) option = options.insert(option, OptionParam{key, {}});
    option->Values.insert(option->Values.end(), values.begin(), values.end());
}

void BattleLog::SetStatusLogs(const std::vector<BattleStatusLog>& lines) {
    BattleStatuses = WriteJson(lines);
}
void BattleLog::SetSkillEffectLogs(const std::vector<SkillEffectLog>& lines) {
    BattleLogs = WriteJson(lines);
}

}  // namespace game::data
