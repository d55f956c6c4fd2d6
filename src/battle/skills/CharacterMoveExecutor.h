#pragma once

#include "battle/skills/CharacterMove.h"
#include "battle/skills/CharacterMoveTarget.h"

namespace game::battle {

// Moves a character or a party by giving its AI the strategy that the move needs. Each run has its own one on
// the mover's object.
class SkillCharacterMoveExecutor final : public CancellationComponent,
                                         public Implements<ISkillCharacterMoveExecutor> {
public:
    void Setup(std::shared_ptr<ISkillCharacterMoveTarget> moveTarget) { _moveTarget = std::move(moveTarget); }

    Task<> Prepare(SkillCharacterMoveData moveData,
                   std::shared_ptr<const SkillBehaviorVisualizerData> moveVisualizerData,
                   CancellationToken token) override;
    AsyncSequence<SkillCharacterMoveUpdateResult> GrabMovePositionAsync(SkillCharacterMoveData moveData,
                                                                        bool isOwner,
                                                                        CancellationToken token) override;
    Task<> PlayVisualizerAsync(CancellationToken token) override;
    void PreCancel(bool immediately) override;
    void Dispose() override;

private:
    std::shared_ptr<ISkillCharacterMoveTarget> _moveTarget;
    std::vector<Ref<MoveVisualizer>> _moveVisualizers;
    Vector3 _skillForward;
};

}  // namespace game::battle
