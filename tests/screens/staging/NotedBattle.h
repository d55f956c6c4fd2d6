/*
 * Plays the part of the battle, its windows, music, blur and tap guards, so that a
 * BattleDirectionPresenter can run without them. AddPresenter hands the same object to the
 * presenter under its many interfaces. Calls that last go through Hold, which keeps a name in held
 * until the returned handle is released, and single calls of interest go through Tell. Both write
 * to told, so its text gives the order of events. Overrides that leave no trace just satisfy an
 * interface or give an answer.
 */
#pragma once

#include <set>

#include "battle/parties/PlayerParty.h"
#include "battle/units/BattleManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "screens/staging/BattleDirectionPresenter.h"
#include "tests/support/Frames.h"
#include "tests/ui/input/SilentInput.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/common/UILayers.h"
#include "ui/effects/UIBlur.h"
#include "ui/input/IGameInputService.h"

namespace game::screens {

using namespace battle;

// The battle around the stagings. It notes what is asked of it, and what is held at the moment.
struct NotedBattle final
    : Object,
      Implements<IInGameMediator, IPartyCollection, IBattlePresentationMediator, IBattleCameraMediator,
                 IInGameUIUpperWindowPresenter, IInGameUIUnderWindowPresenter, IInGameUIBossStatusPresenter,
                 IBattleStatus, IBattleManagerNotification, ui::IBgmPlayer, ui::ITapGuard, ui::SilentInput,
                 ui::IUIBlur> {
    // A multiset, since one name can be held several times at once: the four blur methods share
    // "blur".
    std::multiset<std::string> held;
    // Starts and ends in their order, with a space after each: holding menu, then cards, then
    // releasing menu gives "+menu +cards -menu ".
    std::string told;
    // With one of the names given to Hold in here, that call throws, which lets a test see what
    // the presenter does when a step fails halfway.
    std::string broken;  // what can't be held
    Ptr<battle::BattleCameraController> camera;
    // Handed out as the player's party, and also as the single group when hasCutIns is set. It
    // must be filled in then, or the list holds a null entry.
    Ptr<PartyBaseController> party;
    bool hasCutIns = false;  // else the collection of parties is empty
    // A test can fill in more of it before AddPresenter, which overwrites the five members that it
    // sets itself.
    BattleDirectionParam param;
    Ptr<BaseCharacterController> lastAttacker;

    // The input service is bound for exactly the life of this object. Unbind doesn't say whose
    // binding it drops, so keep one NotedBattle alive at a time.
    NotedBattle() { ServiceLocator<ui::IGameInputService>::Bind(this); }
    ~NotedBattle() override { ServiceLocator<ui::IGameInputService>::Unbind(); }
    Ptr<BattleDirectionPresenter> AddPresenter() {
        const auto presenter = SceneObject::Create("Direction")->AddComponent<BattleDirectionPresenter>();
        // The guard and the interfaces are set before PostInitialize, which is awaited so that the
        // presenter comes back ready for use.
        presenter->SetTapGuard(this);
        presenter->SetupInterface(this, this, this);
        param.UpperWindowPresenter = this;
        param.UnderWindowPresenter = this;
        param.BossStatusPresenter = this;
        param.BattlePresentationMediator = this;
        param.BgmPlayer = this;
        ::test::Await(presenter->PostInitialize(param));
        // Forgets the calls made during the setup, so told starts with what the test does. Handles
        // taken in that time stay in held.
        told.clear();
        return presenter;
    }

    AutoReleaseHandle Hold(const std::string& name) {
        // Throws before anything is noted, so a failed hold leaves neither a name in held nor a
        // plus in told.
        if (name == broken) throw Exception(name);
        told += "+" + name + " ";
        held.insert(name);
        // The handle keeps a bare pointer to this object and so must be released while the object
        // is alive.
        return OnRelease([this, name] {
            told += "-" + name + " ";
            // Erases by iterator to take out a single entry; erasing by name would drop every hold
            // of that name. The entry has to be there, so held must not be cleared from outside
            // while handles are open.
            held.erase(held.find(name));
        });
    }
    void Tell(const std::string& what) { told += what + " "; }

    AutoReleaseHandle AutoReleaseIgnoreSkillExecution() override { return Hold("skills"); }
    AutoReleaseHandle AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType type) override {
        // The name is the text of the type, so a test can look for one kind of directing or make
        // just that one fail.
        return Hold(std::string(EnumText(type)));
    }
    void SetAutoModeBossMode(bool) override { Tell("auto"); }
    void KillAllNormalEnemy() override { Tell("kill"); }
    Ptr<PartyBaseController> GetPlayerParty() const override { return party; }
    // The method is const but has to return a pointer to a changeable object, hence the cast.
    Ptr<IPartyCollection> GetPartyCollection() const override { return const_cast<NotedBattle*>(this); }
    std::vector<Ptr<ICharacterControllerGroup<UserCharacterController>>> GetGroups() const override {
        if (!hasCutIns) return {};
        return {party};
    }
    Ptr<ICharacterControllerGroup<UserCharacterController>> GetPrimaryGroup() const override {
        return nullptr;
    }
    void QuitBattleUI() override { Tell("quit"); }
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return camera; }
    Ptr<BaseCharacterController> LastAttackPlayer() const override { return lastAttacker; }
    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>&,
                               const Ptr<EnemyGroupController>&) override {}
    // The end of the boss demo is noted as "free", its start not at all.
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>&) override { Tell("free"); }
    void OnInGameEnd() override {}

    void SetAuto(bool) override {}
    void SetOnOpenMenuInfo(std::function<void()>) override {}
    void SetOnClickAutoButton(std::function<bool()>) override {}
    bool IsLockRetireButton() override { return false; }
    AutoReleaseHandle AutoReleaseHideUpperWindow(UpperWindowTrigger) override { return Hold("upper"); }
    void PlayStartInUpper() override {}
    void EndStartInUpper() override {}
    AutoReleaseHandle AutoReleaseUninteractableMenuButton() override { return Hold("menu"); }
    void EnableCloud(bool) override {}
    void SetupTimer() override {}
    void DisableAutoButton() override {}
    AutoReleaseHandle AutoReleaseHideUnderWindow(UnderWindowTrigger) override { return Hold("under"); }
    void PlayStartInUnder() override {}
    AutoReleaseHandle AutoReleaseUninteractableUnderWindowButton() override { return Hold("cards"); }
    void EnemyStatus_Set(Ptr<EnemyGroupController>, bool) override { Tell("bar"); }
    void EnemyStatus_Update() override {}

    // Gives an empty handle: this and the stop below are neither noted nor held, unlike PlayBgm,
    // which writes down the name it is given.
    AutoReleaseHandle DisposablePlayBgm(const std::string&) override { return nullptr; }
    AutoReleaseHandle DisposableStopBgm() override { return nullptr; }
    void PlayBgm(const std::string& bgm, bool, bool) override { Tell(bgm); }
    void StopBgm() override {}
    std::string GetCurrentBgm() const override { return {}; }
    void SetBgmVolume(float) override {}
    void SetBgmVolumeScale(float) override {}
    void ResetBgmVolumeScale() override {}
    AutoReleaseHandle PlayWorldBlur(bool) override { return Hold("blur"); }
    AutoReleaseHandle PlayUIBlur(bool) override { return Hold("blur"); }
    AutoReleaseHandle PlayUIPostBlur(bool) override { return Hold("blur"); }
    AutoReleaseHandle PlayRadialUIBlur(bool) override { return Hold("blur"); }
    // The two guards have names of their own, so a test can tell which of them is still up.
    AutoReleaseHandle PostCanvasTapGuard() override { return Hold("post taps"); }
    AutoReleaseHandle CanvasTapGuard() override { return Hold("taps"); }
    AutoReleaseHandle AutoReleaseDisableControll() override { return Hold("input"); }
};

}  // namespace game::screens
