#pragma once

#include "data/records/UserFormation.h"
#include "data/rows/CharacterRows.h"
#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "platform/math/Ray.h"
#include "platform/task/CompletionSource.h"
#include "screens/diorama/EditedDiorama.h"

namespace game::data {
class UserCharacters;
class UserFormations;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
}

namespace game::screens {

class FormationBuffSetter;

// Keeps the diorama on the screen and the team that is being changed in step. The leader decides which
// diorama it is, so a change of the leader waits for the player's consent and then begins a new team.
class FormationDioramaModule final : public EditedDiorama {
public:
    ~FormationDioramaModule() override;
    void Dispose() override;

    Task<> SetupFormation(CancellationToken token = {});  // with the current team
    // Shows another team and makes it the current one. False when there is none or it is shown already, and,
    // without force, while another change goes on.
    bool ChangeFormation(int index, bool force, bool makeBusy, std::function<void()> onComplete = nullptr);

    // What is there
    std::vector<Placement> GetPlacements() const;
    Placement GetPlacement(const std::string& uniqueId) const;  // none when it isn't there
    std::vector<Placement> GetPlacementCharacters() const;
    std::vector<std::string> GetPlacementOrnamentUniqueIds() const;
    std::vector<Anchor> GetAnchorOrnaments() const;
    Anchor GetDioramaCenterAnchor() const;  // the leader's; none before there is a diorama
    int GetCharaAnchorCount() const;
    data::DioramaSize GetDioramaSize(data::DioramaSize fallback) const;  // when there is none
    Ptr<Transform> GetAnchorTransform(int index) const;  // throws for a place that isn't there
    Anchor GetAnchor(const Ray& sight) const;            // of whatever kind; none beside the places

    // Somebody in the player's hand: new from the list, or from his place on the diorama
    Task<Placement> PickupChara(data::UserCharacter character, CancellationToken token = {});
    Task<Placement> PickupOrnament(data::UserOrnament ornament, CancellationToken token = {});
    Placement PickupPlacement(const std::string& uniqueId);
    // Lets go of him over a place. With the replacement, which is for those from the diorama, he and whoever
    // stands there change places. False when that is no change.
    bool SetPickup(int order, bool replacement = false) override;
    void PickupCancel();                     // a new one is gone
    void CancelPickupPlacement();            // back to his place
    void DisposePickupPlacement() override;  // he leaves the team

    // The leader
    void ExecuteChangeDiorama();  // the answers to OnNotifyNoChangeDioramaForLeader
    void CancelChangeDiorama();
    void PutInPlacementFrom(const Anchor& anchor);  // from the centre: everybody leaves the team

    void SetPlacementType(DioramaPlacementType type);  // which are changed now
    void ShowMarkers(DioramaPlacementType type);
    void DeleteAllMarkers();

private:
    Ptr<DioramaController> Diorama() const override { return _dioramaController; }
    Board ShownBoard() const override { return _dioramaSet; }
    bool IsFree(int order) const override { return Formation()->Get(order).IsEmpty(); }
    bool TakesDrags(const Anchor& anchor) const override;

    using Action = std::function<void()>;
    enum class Rise { Calm, Shining };

    // The diorama of a team
    std::shared_ptr<data::UserFormation> Formation() const;
    Task<> CreateDiorama(CancellationToken token, Action onComplete);
    Task<> Rebuild(bool makeBusy, Action onComplete, CancellationToken token);
    Task<> CreatePlacement(int index, Board board, CancellationToken token);
    Task<Placement> CreateModel(data::UserFormation::Placement info, Ptr<SceneObject> parent,
                                CancellationToken token);
    void DeleteDiorama();
    void List(const Placement& placement);
    void Unlist(const Placement& placement);
    void SetUpTouches(const Board& board);
    void UpdateBuffEffects() const;
    Task<> UpdateFormationStatus();
    void ChangeBaseMaterial(const Placement& placement) const;

    // Whoever is held
    Task<Placement> PickupNew(data::UserFormation::Placement info, CancellationToken token);
    void ClearPickup();
    void PutInPlacement(const Anchor& anchor);
    Task<> ChangeDioramaPlacement(Anchor anchor);
    Task<> MoveInPlacement(Placement placement, Anchor anchor, bool isShort = false,
                           Action endFrameIn = nullptr, std::function<Task<>()> endPutEffect = nullptr);
    Task<> Arrive(Placement placement, Anchor anchor, CompletionSource<> isShown);
    Task<> ShowStatus(CompletionSource<> isShown);
    Task<> LeaveTeam();
    void StandOn(const Placement& placement, const Anchor& anchor);
    void MotionIdle() const;
    void MotionHighlight(DioramaPlacementType type) const;

    // Another leader
    Task<> ChangeDiorama();
    Task<> LeaveWithoutLeader(Rise rise);
    Task<> BuildForPickup();
    Task<> SwitchDioramaSequence(Action onBase, Rise rise);
    Task<> DisposeDiorama();
    Task<> PlayChangeDiorama(Board board);
    Task<> DeleteTeam();
    Task<> EmptyTeam();

    Inject<data::UserFormations> _userFormations;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<SceneObject> _formationRoot{"FormationRoot"};
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Inject<FormationBuffSetter> _formationBuffSetter;

    Ptr<DioramaController> _dioramaController;
    Board _dioramaSet;                      // that is shown
    std::vector<Placement> _placementList;  // who stands on it, also while he is held
    Placement _placementPickup;             // who changes places with him
    AsyncFlow::CancellableTaskTokenSource _changeCancellation;
    DioramaPlacementType _placementType = DioramaPlacementType::Character;
};

}  // namespace game::screens
