#pragma once

#include "battle/control/SkillSettingVisualizer.h"
#include "battle/parties/PartyInput.h"
#include "platform/object/Implements.h"

namespace game::battle {

class SkillSettingRange;

// Shows on the field where an aimed skill may land, what it will cover, and whom it will hit.
class SkillSettingProcessorVisualizer final : public Object,
                                              public Implements<ISkillSettingProcessorVisualizer> {
public:
    Task<> Initialize(Ptr<Transform> rootObj, Ptr<ui::IBattleResourceSource> battleResourceSource,
                      Ptr<ui::ISystemSePlayer> systemSePlayer, CancellationToken token) override;
    void ShowSkillSelectingRange(const Vector3& position, float rangeRadius, float holeRadius) override;
    void HideSkillSelectingRange() override;
    void ShowSkillEffectRange(const data::Skill& skill, const SkillSettingOwnerInfo& ownerInfo) override;
    void UpdateSkillEffectRange(const SkillSettingUpdateVisualInfo& info) override;
    void HideSkillEffectRange(EffectRangeHideType hideType) override;
    void Dispose() override { HideSkillSelectingRange(); }

private:
    void UpdateTargetOutline(const SkillSettingUpdateVisualInfo& info);

    Ptr<SceneObject> _rangePoint;                 // where the finger aims
    std::vector<Ptr<SkillSettingRange>> _shapes;  // each shows the skills that it is for
    Ptr<SceneObject> _rangeObj;                   // the hit range is built on it
    AutoReleaseHandle _skillRange, _gameSpeed;
    TargetCollection _outlined;
};

}  // namespace game::battle
