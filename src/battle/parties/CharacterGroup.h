/*
 * Keeps battle characters together as a group and drives them through the phases of a frame.
 * UpdateScene updates the members first, then lets the idle ones join a fight that one of them is
 * in, and updates the group's buffs last. The base class holds what needs no member type, the
 * template the member list and the loops over it. A destroyed member leaves an empty place until
 * RemoveInvalidController erases it, so code that walks the list has to expect empty entries. The
 * helper at the end finds groups by label.
 */
#pragma once

#include "battle/units/Character.h"
#include "framework/core/ScopeEnd.h"
#include "framework/pooling/CachedEnumerator.h"

namespace game::battle {

// The values are bits that combine: UserCharacter, 5, is Player 1 with Friend 4.
ENUM(CharacterGroupFlag, Player = 1, Enemy = 2, Friend = 4, UserCharacter = 5, PlayerEnemy = 6);

// Groups of battle characters, as others see them.
template <class T>
struct ICharacterControllerCollection {
    virtual ~ICharacterControllerCollection() = default;
    virtual std::vector<Ptr<T>> GetControllers() const = 0;  // who lives, in order
};
template <class T>
struct ICharacterControllerGroup {
    virtual ~ICharacterControllerGroup() = default;
    virtual Ptr<T> GetLeader() const = 0;
    virtual std::vector<Ptr<T>> GetControllers() const = 0;
    virtual bool IsPlayerGroup() const = 0;
};
template <class T>
struct ICharacterControllerGroupCollection {
    virtual ~ICharacterControllerGroupCollection() = default;
    virtual std::vector<Ptr<ICharacterControllerGroup<T>>> GetGroups() const = 0;
    virtual Ptr<ICharacterControllerGroup<T>> GetPrimaryGroup() const = 0;
};
struct IPartyCollection : ICharacterControllerGroupCollection<UserCharacterController> {};

// These append who has one of the labels.
template <class T>
struct ILabeledCharacterCollection {
    virtual ~ILabeledCharacterCollection() = default;
    virtual void GetMatchLabelList(std::vector<Ptr<T>>& list, const data::ObjectLabelParam& label) const = 0;
};
template <class Group>
struct ILabeledCharacterGroupCollection {
    virtual ~ILabeledCharacterGroupCollection() = default;
    virtual void GetGroupMatchLabelList(std::vector<Ptr<Group>>& list,
                                        const data::ObjectLabelParam& label) const = 0;
};

// Characters that are led and fight together: when one of them is in battle, the idle ones join in. The group
// itself has buffs and labels. Who is destroyed leaves his place in the list empty.
class CharacterGroupController_Base : public CancellationComponent, public Implements<world::IBuffAgent> {
public:
    // An empty group is removed by its manager, unless somebody keeps it.
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisableAutoRemoveSelf();
    // Without a provider nobody has asked for a handle yet, which counts as not kept.
    bool IsDisableAutoRemoveSelf() const {
        return _autoReleaseProvider_DisableAutoRemoveSelf &&
               _autoReleaseProvider_DisableAutoRemoveSelf->HasEnter();
    }

    data::ObjectLabel& ObjectLabel();
    // Null while nobody has asked for labels. Searches use this one, so that looking at a group
    // doesn't create labels for it.
    const data::ObjectLabel* ObjectLabelIfCreated() const { return _objectLabel.get(); }

    // While CreateBuffModule returns none, as it does in this class, each call asks it again.
    Ptr<world::IBuffModule> BuffModule();  // made at its first use
    Ptr<world::IBuffModule> BuffModuleIfCreated() const { return _buffModule; }

    virtual bool IsInBattle() const { return _isInBattle; }
    // Compares with the stored flag and not with IsInBattle, which a subclass may override.
    void SetInBattle(bool isInBattle);
    Event<>& OnUpdateControllerEvent() { return _onUpdateControllerEvent; }  // members came or went
    Event<>& OnChangeInBattleEvent() { return _onChangeInBattleEvent; }

    bool IsValidAgent() const override;
    // From here on the group gives fixed answers to the buff interface: it is never dead, has no
    // buff slots, is no valid buff target and resists nothing. Subclasses override what they need.
    bool IsDead() const override { return false; }
    ui::EffectTarget EffectTarget() const override { return ui::EffectTarget::Invalid; }
    int BuffSlotLimitCount() const override { return 0; }
    bool IsValidBuffTarget(world::BuffTarget target) const override { return false; }
    bool IsValidBuffCreateId(world::BuffCreateId createId) const override { return true; }
    void OnPreResistBuff(world::BuffEffectType effectType, bool overwriting) override {}
    bool ResistBuff(world::BuffEffectType effectType, float effectValue) override { return false; }
    void OnPostResistBuff(world::BuffEffectType effectType, float stackValue, float resistValue,
                          bool resisted) override {}
    void OnRemoveBuff(world::BuffEffectType effectType) override {}
    Ptr<world::IEventListenerController> QueryEventListener() override { return nullptr; }

protected:
    void OnDestroyed() override;
    // A subclass returns a module here to give its group buffs; with none, UpdateBuff does
    // nothing.
    virtual Ref<world::BuffModule_Base> CreateBuffModule() { return nullptr; }
    // Overrides have to call this one, or the listeners don't hear of the change.
    virtual void OnUpdateController() { _onUpdateControllerEvent.Raise(); }
    virtual void OnChangeInBattle() { _onChangeInBattleEvent.Raise(); }
    virtual void UpdateBuff();

private:
    std::unique_ptr<data::ObjectLabel> _objectLabel;
    bool _isInBattle = false;
    Ref<world::BuffModule_Base> _buffModule;
    Event<> _onUpdateControllerEvent;
    Event<> _onChangeInBattleEvent;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_DisableAutoRemoveSelf;
};

template <class T>
class CharacterGroupController : public CharacterGroupController_Base {
public:
    std::vector<Ptr<T>> Controllers;

    // An empty place gives none as well, so the result doesn't tell a bad index from a destroyed
    // member.
    Ptr<T> GetController(int index) const {  // none for a bad index
        return index >= 0 && index < static_cast<int>(Controllers.size()) && Controllers[index]
                   ? Controllers[index]
                   : nullptr;
    }
    // Appends to the list without clearing it. From A, a destroyed member and C it adds A and C,
    // or with includeNull A, null and C, which keeps the positions the same as in Controllers.
    void GetControllerList(std::vector<Ptr<T>>& list, bool includeNull = false) const {
        for (const auto& each : Controllers) {
            if (each || includeNull) list.push_back(each ? each : nullptr);
        }
    }
    void GetTargetList(std::vector<Ptr<ITarget>>& list, bool includeNull = false) const {
        for (const auto& each : Controllers) {
            if (each || includeNull) list.push_back(each ? Ptr<ITarget>(each) : nullptr);
        }
    }
    auto CachedEnumerator(bool includeNull = false) const {
        // Gets the address of Controllers and not a copy, so the result must not be used after the
        // group is gone. The plus turns the lambda into a function pointer, which lets both
        // branches of the condition have one type.
        return CachedListEnumeratorGetter<Ptr<T>>(
            &Controllers, false,
            includeNull ? nullptr : +[](const Ptr<T>& controller) { return static_cast<bool>(controller); });
    }
    // Counts places, not living members: a group whose members are all destroyed isn't empty until
    // their places are erased.
    bool IsEmpty() const { return Controllers.empty(); }
    bool IsAutoRemove() const { return IsEmpty() && !IsDisableAutoRemoveSelf(); }

    // Doesn't look for duplicates; a member added twice is updated twice.
    virtual void AddController(Ptr<T> controller) {
        Controllers.push_back(std::move(controller));
        OnUpdateController();
    }
    virtual void ClearController() {
        Controllers.clear();
        OnUpdateController();
    }
    // Also those who fail the test.
    virtual void RemoveInvalidController(const std::function<bool(const Ptr<T>&)>& validateFunc = nullptr,
                                         const std::function<void(const Ptr<T>&)>& removeFunc = nullptr) {
        const auto removed = std::erase_if(Controllers, [&](const Ptr<T>& controller) {
            // An empty place goes without being tested, so validateFunc only sees living members.
            if (controller && (!validateFunc || validateFunc(controller))) return false;
            // May be given an empty controller. It runs while the list is being erased from, so it
            // must not add or remove members itself.
            if (removeFunc) removeFunc(controller);
            return true;
        });
        // Raised once for the whole removal, after the list is complete again.
        if (removed > 0) OnUpdateController();
    }

    bool CheckInBattleMany() const {
        return Any([](const T& controller) { return controller.IsInBattle(); });
    }
    bool IsInSkillMany() const {
        return Any([](const T& controller) { return controller.IsInSkill(); });
    }

    virtual void UpdateScene() {
        // By index and with a local copy, since a member's update may add others and so move the
        // list's storage.
        for (size_t i = 0; i < Controllers.size(); ++i) {
            if (const auto controller = Controllers[i]) {
                controller->UpdateScene();
            } else {
                // Replaces the reference to a destroyed member by a plain null. The place itself
                // stays, so the loop's indices don't shift.
                Controllers[i] = nullptr;
            }
        }
        // After the members' own updates, so that a fight begun in this frame reaches the others
        // at once.
        BattleSynchronization();
        UpdateBuff();
    }
    virtual void PostUpdateScene() {
        EachLiving([](T& controller) { controller.PostUpdateScene(); });
    }
    virtual void LateUpdateScene() {
        EachLiving([](T& controller) { controller.LateUpdateScene(); });
    }

    // Also out of turn, when a member has just entered a battle.
    void BattleSynchronization() {
        // Runs when the method is left, after the last member has been handled.
        const ScopeEnd end([this] { OnPostBattleSynchronization(); });
        OnPreBattleSynchronization();
        Ptr<T> battleController;
        for (const auto& controller : Controllers) {
            if (!controller || !controller->IsSyncronizetedInBattle()) continue;
            // The first in list order is the one the others follow. With A idle, B fighting and C
            // idle, it is B, and A and C join through B.
            battleController = controller;
            break;
        }
        // The group changes state before its members do, so handlers of its event may still find
        // idle ones.
        SetInBattle(static_cast<bool>(battleController));
        // Also done when nobody fights; battleController is then empty, and overrides have to cope
        // with that.
        EachLiving([&](T& controller) { OnBattleSynchronization(controller, battleController); });
    }

    void ExitGame() { OnExit(); }

protected:
    virtual void OnExit() {
        EachLiving([](T& controller) { controller.OnExit(); });
    }
    virtual void OnPreBattleSynchronization() {}
    virtual void OnPostBattleSynchronization() {}
    virtual void OnBattleSynchronization(T& controller, const Ptr<T>& battleController) {
        // Those already in battle are left alone, among them usually the one the others follow.
        if (!controller.IsInBattle()) controller.ChangeInBattleFromInBattleCharacter(battleController);
    }

    // Members may come and go meanwhile.
    template <class F>
    void EachLiving(F&& f) {
        // The size is read again on each pass, so a member appended by f is visited in the same
        // round.
        for (size_t i = 0; i < Controllers.size(); ++i) {
            if (const auto controller = Controllers[i]) f(*controller);
        }
    }
    template <class F>
    bool Any(F&& f) const {
        // Walks by iterator, so unlike in EachLiving, f must not change the list.
        return std::ranges::any_of(Controllers, [&](const Ptr<T>& each) { return each && f(*each); });
    }
};

struct CharacterGroupControllerHelper {
    template <class Group>
    static bool HasLabel(const Ptr<Group>& group, const data::ObjectLabelParam& label) {
        // A missing group and one whose labels were never created both match nothing.
        const auto* labels = group ? group->ObjectLabelIfCreated() : nullptr;
        return labels && labels->HasLabel(label);
    }
    template <class Groups>
    static auto GetMatchLabelFirst(const Groups& groups, const data::ObjectLabelParam& label) {
        for (const auto& group : groups) {
            if (HasLabel(group, label)) return group;
        }
        // A default value stands for no match; for pointers that is null.
        return typename Groups::value_type();
    }
    template <class Groups, class List>
    static void GetMatchLabelList(List& list, const Groups& groups, const data::ObjectLabelParam& label) {
        // Keeps the order of the groups and appends to what the list already holds.
        for (const auto& group : groups) {
            if (HasLabel(group, label)) list.push_back(group);
        }
    }
};

}  // namespace game::battle
