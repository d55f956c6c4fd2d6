#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game::ui {

class UIStatusLevel;
class UIStatusRank;

// A row of stars; from six on the first ones are of another kind.
class UIStatusRankDungeon final : public CancellationComponent {
public:
    void Setup(int rank = 1);                        // below 1 there is none, and above 10 it is 10
    void SetUpInvestigation(int investigation = 0);  // so many stars as they are

private:
    Serialized<std::vector<Image>> _ranks{"ranks"};
    Serialized<Image> _on{"on"}, _on5over{"on5over"};  // unseen, they bring the pictures
};

// The values of one character or ornament.
class StatusPanel : public CancellationComponent {
public:
    static constexpr const char* EmptyText = "-";

    // The end, or the task's, follows when the sign of the rarity is seen too.
    void Setup(data::UIStatusModel param, std::function<void()> end = nullptr);
    Task<> SetupAsync(data::UIStatusModel param);
    // The values that it would have, and how they differ; without any the plain ones.
    void SetChangeParam(const data::StatusParamSet& after);
    void SetParam(std::string_view hp, std::string_view attack, std::string_view defense,
                  std::string_view speed, std::string_view wisdom, std::string_view luck);
    void SetSkill(std::string_view skill);
    void OverwirteLevel(const data::UIStatusLevelModel& info);
    void ShowLevelParticle();
    void HideLevelParticle();

protected:
    virtual void ShowRank(int rank) = 0;  // 0 for none

private:
    void ShowNothing();
    Task<> ShowRarity(int rarity);

    Serialized<Image> _rarity{"rarity", Optional};
    Serialized<bool> _useRarityLargeIcon{"useRarityLargeIcon"};
    Serialized<UIStatusLevel> _level{"level", Optional};
    Serialized<Label> _name{"name", Optional};
    Serialized<Label> _hp{"hp", Optional}, _attack{"attack", Optional}, _defense{"defense", Optional};
    Serialized<Label> _speed{"speed", Optional}, _wisdom{"wisdom", Optional}, _luck{"luck", Optional};
    Serialized<Label> _leaderSkill{"leaderSkill", Optional};
    PictureSlot _icon;
    data::UIStatusModel _param;
};

class UIStatus final : public StatusPanel {
protected:
    void ShowRank(int rank) override;

private:
    Serialized<UIStatusRank> _rank{"rank", Optional};
};

class UIStatusDungeon final : public StatusPanel {
protected:
    void ShowRank(int rank) override;

private:
    Serialized<UIStatusRankDungeon> _rank{"rank", Optional};
};

// An ornament's panel, with a row for each of its buffs.
class UIStatusOrnament final : public CancellationComponent {
public:
    class Explain;

    void SetActive(bool active);
    void SetData(data::UIStatusModel param, std::function<void()> end = nullptr);
    Task<> SetDataAsync(data::UIStatusModel param);
    void OverWriteLevel(const data::UIStatusLevelModel& info);  // the buffs show what it would bring
    void ShowLevelParticle() { _status->ShowLevelParticle(); }
    void HideLevelParticle() { _status->HideLevelParticle(); }

private:
    void ShowBuffs(int previewLevel);  // 0 for none

    Serialized<UIStatus> _status{"status"};
    Serialized<std::vector<Explain>> _explains{"explains"};
    data::UIStatusModel _param;
};

class UIStatusOrnament::Explain final : public Component {
public:
    void SetData(std::string_view name, std::string_view text);

private:
    Serialized<Label> _name{"name"}, _text{"text"};
};

class UIExplorerPowerStatus final : public CancellationComponent {
public:
    void SetStatus(std::string_view hp, std::string_view attack, std::string_view defense,
                   std::string_view speed, std::string_view wisdom, std::string_view luck);

private:
    Serialized<Label> _hp{"hp"}, _attack{"attack"}, _defense{"defense"};
    Serialized<Label> _speed{"speed"}, _wisdom{"wisdom"}, _luck{"luck"};
};

}  // namespace game::ui
