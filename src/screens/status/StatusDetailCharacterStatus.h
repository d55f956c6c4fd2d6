#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game::data {
struct DiscoverySkill;
struct LeaderSkill;
}  // namespace game::data
namespace game::ui {
class UIElement;
class UIGroupTab;
class UIStatus;
}  // namespace game::ui

namespace game::screens {

// A character's half of the status window: its values,
// and on two pages its skill and what it does as a leader.
class StatusDetailCharacterStatus final : public CancellationComponent {
public:
    void Setup();
    void SetActive(bool active);
    // Ends when values and signs are seen. Without the rows of its skills their texts are empty.
    Task<> SetData(data::UIStatusModel param, data::CharacterVariant variant,
                   const data::LeaderSkill* leaderSkillText, const data::DiscoverySkill* discoverySkillText,
                   const data::Diorama* dioramaMaster, const data::Skill* skillMaster,
                   CancellationToken token);
    void InitTab();
    void ChangeTab(int index);
    void Clear();
    void Dispose() { Clear(); }

protected:
    void OnDestroyed() override;

private:
    void ShowPage(int index);  // 0 is the skill
    std::string LeaderText() const;
    Task<> RelayoutLater();
    Task<> ShowIcons(EnumElementType element, int teamNum, int range, CancellationToken token);

    Serialized<ui::UIStatus> _status{"status"};
    Serialized<ui::UIGroupTab> _skillTab{"skillTab"};
    Serialized<Label> _skillDesc{"skillDesc"};
    Serialized<Label> _skillPower{"skillPower"}, _skillCooldown{"skillCooldown"};
    Serialized<SceneObject> _skillPowerRoot{"skillPowerRoot"}, _skillCooldownRoot{"skillCooldownRoot"};
    Serialized<ui::UIElement> _elementIcon{"elementIcon"};
    Serialized<Image> _countIcon{"countIcon"};  // how many places it takes in a team
    Serialized<Image> _rangeIcon{"rangeIcon"};  // how far it attacks
    ui::PictureSlot _countPicture, _rangePicture;
    bool _canLearnToLead = false;  // at a higher rank, when he can't yet
    const data::Skill* _skillMaster = nullptr;
    const data::LeaderSkill* _leaderSkillText = nullptr;
    const data::DiscoverySkill* _discoverySkillText = nullptr;
    CancellationToken _token;
};

}  // namespace game::screens
