/*
 * Fills the panels that show the rank, level, values, skill and rarity of a character or ornament.
 * SetupAsync keeps the model in _param, writes the texts from it and waits for the rarity picture
 * last; SetChangeParam later compares other values with that stored model. ShowRank is left to the
 * subclasses, as each has its own kind of rank mark. The ornament wraps such a panel and fills its
 * buff rows from a copy of the model that it keeps itself.
 */
#include "ui/widgets/UIStatus.h"

#include <algorithm>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "data/view/UIUtility.h"
#include "framework/settings/UIResources.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIStatusLevel.h"
#include "ui/widgets/UIStatusRank.h"

namespace game::ui {

using data::UIUtility;

static const Template<UIStatusRankDungeon> s_statusRankDungeon{
    "Prefabs/UI/Common/UI_Parts_StatusRankDungeon"};
static const Template<UIStatus> s_status{"Prefabs/UI/Common/UI_Parts_Status"};
static const Template<UIStatusDungeon> s_statusDungeon{"Prefabs/UI/Common/UI_Parts_StatusDungeon"};
static const Template<UIStatusOrnament> s_statusOrnament{"Prefabs/UI/Common/UI_Parts_StatusOrnament"};
static const ComponentType<UIStatusOrnament::Explain> s_explain;
static const ComponentType<UIExplorerPowerStatus> s_explorerPowerStatus;

// Rank

void UIStatusRankDungeon::Setup(int rank) {
    GetSceneObject()->SetActive(rank >= 1);
    if (rank < 1) return;
    const int lit = std::min(rank, 10);
    for (int i = 0; i < static_cast<int>(_ranks.size()); ++i) {
        const bool isLit = i < lit;
        _ranks[i]->GetSceneObject()->SetActive(isLit || rank > 6);
        // The first stars change kind once the rank passes five. At rank 7, i + 5 < 7 holds for
        // stars 0 and 1, which take the picture of _on5over, while lit stars from 2 on take that
        // of _on.
        if (isLit) _ranks[i]->SetSprite((i + 5 < lit ? _on5over : _on)->GetSprite());
    }
}

void UIStatusRankDungeon::SetUpInvestigation(int investigation) {
    GetSceneObject()->SetActive(investigation >= 1);
    for (int i = 0; i < static_cast<int>(_ranks.size()); ++i)
        _ranks[i]->GetSceneObject()->SetActive(i < investigation);
}

// Panel

static Task<> CallAfter(Task<> task, std::function<void()> end) {
    // An exception from the task leaves the coroutine here, so the end is called only after a task
    // that completed.
    co_await task;
    if (end) end();
}
void StatusPanel::Setup(data::UIStatusModel param, std::function<void()> end) {
    AsyncFlow::Run(CallAfter(SetupAsync(std::move(param)), std::move(end)));
}

Task<> StatusPanel::SetupAsync(data::UIStatusModel param) {
    if (param.Rank < 1) {
        ShowNothing();
        co_return;
    }
    // Stored before the rest, because SetChangeParam reads the present values from _param; the
    // moved-from parameter must not be read below.
    _param = std::move(param);
    ShowRank(_param.Rank);
    if (_level) {
        // The experience counts on through the levels, so what this level itself needed is taken
        // off both numbers. With 100 needed, 130 gained and 200 for the next level, the gauge gets
        // 30 of 100.
        const int begin = data::Master<data::LevelGroupMasterData>().GetNeedExp(_param.Type, _param.Level);
        _level->Setup({_param.Level, _param.MaxLevel, _param.Exp - begin, _param.LevelUpExp - begin});
    }
    UIUtility::SetText(_name, _param.Name);
    SetChangeParam({});
    SetSkill(_param.Skill);
    // The only wait comes last, so the texts are already written while the picture loads.
    if (_rarity) co_await ShowRarity(_param.Rarity);
}

void StatusPanel::ShowNothing() {
    ShowRank(0);
    if (_level) _level->Setup({});
    UIUtility::SetText(_name, EmptyText);
    SetParam(EmptyText, EmptyText, EmptyText, EmptyText, EmptyText, EmptyText);
    SetSkill(EmptyText);
    _icon.Clear(_rarity);
    if (_rarity) _rarity->GetSceneObject()->SetActive(false);
}

Task<> StatusPanel::ShowRarity(int rarity) {
    // Hidden until the load is over, so that the previous model's sign isn't seen beside the new
    // texts. If the load throws, it stays hidden.
    _rarity->GetSceneObject()->SetActive(false);
    using Icons = UIResources::IconHelper;
    co_await _icon.Load(_rarity,
                        _useRarityLargeIcon
                            ? Icons::GetRarityLargeIconPath(UIResources::Rarity::GetLargeIconResName(rarity))
                            : Icons::GetRarityIconPath(UIResources::Rarity::GetIconResName(rarity)),
                        GetCancellationToken());
    _rarity->GetSceneObject()->SetActive(true);
}

void StatusPanel::SetChangeParam(const data::StatusParamSet& after) {
    const auto text = [&](int64_t now, int64_t then) {
        // With an HP of 100 now and 120 then, GetChangeText gets 120 and 20; a loss gives it a
        // negative difference.
        return after.IsEmpty()
                   ? UIUtility::NumToString(now)
                   : UIUtility::GetChangeText(static_cast<double>(then), static_cast<double>(then - now));
    };
    SetParam(text(_param.HP, after.HP), text(_param.Attack, after.Attack),
             text(_param.Defense, after.Defense), text(_param.Speed, after.Speed),
             text(_param.Wisdom, after.Wisdom), text(_param.Luck, after.Luck));
}
void StatusPanel::SetParam(std::string_view hp, std::string_view attack, std::string_view defense,
                           std::string_view speed, std::string_view wisdom, std::string_view luck) {
    UIUtility::SetText(_hp, hp);
    UIUtility::SetText(_attack, attack);
    UIUtility::SetText(_defense, defense);
    UIUtility::SetText(_speed, speed);
    UIUtility::SetText(_wisdom, wisdom);
    UIUtility::SetText(_luck, luck);
}
void StatusPanel::SetSkill(std::string_view skill) { UIUtility::SetText(_leaderSkill, skill); }

void StatusPanel::OverwirteLevel(const data::UIStatusLevelModel& info) {
    if (_level) _level->Overwrite(info);
}
void StatusPanel::ShowLevelParticle() {
    if (_level) _level->ShowTipLight();
}
void StatusPanel::HideLevelParticle() {
    if (_level) _level->HideTipLight();
}

void UIStatus::ShowRank(int rank) {
    if (_rank) _rank->Setup(rank);
}
void UIStatusDungeon::ShowRank(int rank) {
    if (_rank) _rank->Setup(rank);
}

// Ornament

void UIStatusOrnament::SetActive(bool active) { _status->GetSceneObject()->SetActive(active); }

void UIStatusOrnament::SetData(data::UIStatusModel param, std::function<void()> end) {
    AsyncFlow::Run(CallAfter(SetDataAsync(std::move(param)), std::move(end)));
}
Task<> UIStatusOrnament::SetDataAsync(data::UIStatusModel param) {
    // Copied, not moved, because the panel needs the model too. It has to come before ShowBuffs,
    // which reads the copy.
    _param = param;
    ShowBuffs(0);
    // Not a coroutine: the rows are filled during the call itself, and the task handed back is the
    // panel's.
    return _status->SetupAsync(std::move(param));
}

void UIStatusOrnament::OverWriteLevel(const data::UIStatusLevelModel& info) {
    _status->OverwirteLevel(info);
    ShowBuffs(info.Level);
}

void UIStatusOrnament::ShowBuffs(int previewLevel) {
    for (size_t i = 0; i < _explains.size(); ++i) {
        // Rows and buffs may differ in number: a row without a buff gets null here, and buffs
        // beyond the last row aren't shown.
        const data::Buff* buff = i < _param.Buffs.size() ? &_param.Buffs[i] : nullptr;
        _explains[i]->GetSceneObject()->SetActive(buff || i == 0);  // "None" once says enough
        if (!buff) {
            _explains[i]->SetData(UIUtility::DescNoneText(), "");
            continue;
        }
        const double value = buff->GetEffectValue(_param.Level);
        // Without a preview both values are equal and the difference is 0. If a buff gives 5 at
        // the stored level and 8 at the previewed one, the text is made from 8 and 3.
        const double preview = previewLevel >= 1 ? buff->GetEffectValue(previewLevel) : value;
        _explains[i]->SetData(FormatLeniently(buff->LocalizeBuffDesc(), ""),
                              UIUtility::GetChangeText(preview, preview - value));
    }
}

void UIStatusOrnament::Explain::SetData(std::string_view name, std::string_view text) {
    UIUtility::SetText(_name, name);
    UIUtility::SetText(_text, text);
}

void UIExplorerPowerStatus::SetStatus(std::string_view hp, std::string_view attack, std::string_view defense,
                                      std::string_view speed, std::string_view wisdom,
                                      std::string_view luck) {
    UIUtility::SetText(_hp, hp);
    UIUtility::SetText(_attack, attack);
    UIUtility::SetText(_defense, defense);
    UIUtility::SetText(_speed, speed);
    UIUtility::SetText(_wisdom, wisdom);
    UIUtility::SetText(_luck, luck);
}

}  // namespace game::ui
