/*
 * Plays the battle HUD through a simulated player and checks what is seen, what can be tapped and
 * what is reported back. The fixture loads the adventure layout, sets up five members with
 * different elements and skill waits, plays the entry and lets half a second pass. Tests then
 * change a member or call a window, let frames run and look at the canvas, while callbacks collect
 * card taps in a list and count special skills. The duel test builds another root controller on
 * the bare stage, with two members for both sides.
 */
#include "battle/ai/AutoUsableSkillSelector.h"
#include "framework/settings/GameConfigParam.h"
#include "screens/hud/HpGauges.h"
#include "screens/hud/InGameUIRootViewControllers.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/hud/UIPartsCombo.h"
#include "screens/hud/UIPartsFever.h"
#include "tests/screens/hud/HudStage.h"
#include "tests/support/Sight.h"

namespace game::screens {
namespace {

using battle::InGameUIClickType;
using battle::InGameUIEndSkillType;

struct TestBoss final : battle::IEnemyStatusViewModel {
    bool IsBossGroup() const override { return true; }
    bool IsCubeBoxBoss() const override { return isFromBox; }
    std::string OverrideEnemyNameFormat() const override { return ""; }
    std::string EnemyLocalizeName() const override { return "Lamp Whale"; }
    int64_t TotalHp() const override { return hp; }
    int64_t TotalMaxHp() const override { return maxHp; }
    int64_t hp = 630, maxHp = 1000;
    bool isFromBox = false;
};

class BattleDisplay : public HudStage {
protected:
    BattleDisplay() {
        const auto field = MakePlace("Field");
        field->AddComponent<Image>()->SetSprite(
            Ref<Sprite>::Share(Cast<Sprite>(LoadContent("Art/bg_meadow", TypeOf<Sprite>()))));
        root->LoadBattleUI(canvas, resources);
        using enum EnumElementType;
        // The waits decide who can be chosen: only the second card starts at 0, so a test that
        // needs another ready card has to lower that member's wait itself.
        for (const auto& [element, icon, wait] : {std::tuple{Yellow, "chr_bell_captain", 8.0f},
                                                  {Red, "chr_cinder_fox", 0.0f},
                                                  {Blue, "chr_pearl_witch", 3.0f},
                                                  {Green, "chr_moss_hare", 11.0f},
                                                  {Purple, "chr_dusk_moth", 5.0f}}) {
            const auto member = New<TestMember>();
            member->element = element;
            member->icon = icon;
            member->wait = wait;
            party.push_back(member);
        }
        party[1]->isLeader = true;
        test::Await(cards.SetupCharacterIconUI({party.begin(), party.end()}, true, UIParam::PlayerHpColor,
                                               resources));
        // The second callback says whether a card's skill is ready. It indexes party without a
        // check, so the cards must turn away a number outside the party before asking.
        cards.Setup_CardClickFunc(
            [this](int index, InGameUIClickType type) { taps.emplace_back(index, type); },
            [this](int index) { return party[index]->wait <= 0; });
        cards.Setup_FeverButtonClickAction([this] { ++specials; });
        root->UpperWindow().PlayStartInUpper();
        root->UpperWindow().EndStartInUpper();
        cards.PlayStartInCard();
        Frames(0.5f);
    }
    // Refreshes the cards before each step of 0.05 s, as nothing else in the fixture calls
    // UpdateStatus. Waiting with the player alone moves time on without handing the cards a
    // member's new hp or wait.
    void Frames(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) {
            cards.UpdateStatus(cards.CurrentSelectIndex(), true);
            player.Wait(0.05f);
        }
    }
    // Cards are numbered from 1 in the layout and from 0 here, so card 1 is "Card02". At rest the
    // moving part is at height 0; a chosen card stands above 20.
    float RiseOf(int card) const {
        return RectangleOf(*canvas->FindDeep("Card0" + std::to_string(card + 1))->Find("Move"))
            ->AnchoredPosition()
            .y;
    }
    bool SeesCard(int card) const {
        return canvas->FindDeep("Card0" + std::to_string(card + 1))
                   ->Find("Move")
                   ->GetComponent<CanvasGroup>()
                   ->Alpha() > 0;
    }

    Ref<InGameUIAdventureRootViewController> root = New<InGameUIAdventureRootViewController>();
    // Refers into root, so it has to stay declared after it: members are constructed in that
    // order.
    UserCharacterStatusViewController& cards = root->PlayerStatus();
    std::vector<Ref<TestMember>> party;
    std::vector<std::pair<int, InGameUIClickType>> taps;
    int specials = 0;
};

TEST_F(BattleDisplay, ShowsTheFight) {
    TestBoss boss;
    root->BattleWindow().EnemyStatus_Set(boss);
    // The fraction is dropped: 102.9 s is one minute and 42.9 s, shown as "01:42".
    root->UpperWindow().TimeLimit()->SetRemainTime(102.9f);
    root->Combo().CountUp(24, false, GameConfigParam::ComboEvalulationType::Great);
    party[2]->hp = 42;
    party[4]->hp = 17;
    // Each icon gets its own id while four pictures take turns: i = 0 to 3 use 02 to 05, and i = 4
    // uses 02 again. Even numbers are bad statuses, odd ones buffs.
    const auto show = [](const Ptr<SceneObject>& place, int count) {
        const auto icons = place->FindDeep("States")->GetComponent<battle::ICharacterStatusIconPresenter>();
        for (int i = 0; i < count; ++i) {
            icons->RegisterStatusIcon(
                data::BuffUniqueId(std::to_string(i)), "UI_IngameStatusIcon_0" + std::to_string(2 + i % 4),
                i % 2 ? data::EnumBuffEffectCategory::Buff : data::EnumBuffEffectCategory::BadStatus);
        }
    };
    show(canvas->FindDeep("Card01"), 2);
    show(canvas->FindDeep("Card02"), 6);
    show(canvas->FindDeep("Boss"), 2);
    // The combo climbs to its number step by step, so 24 can't be expected at once.
    Frames(4);
    EXPECT_TRUE(player.Sees("Lamp Whale") && player.Sees("01:42") && player.Sees("24"));
    player.TakePicture("build/pictures/battle.png");
}

TEST_F(BattleDisplay, ALockedButtonSaysWhyItIsOff) {
    const auto lockables = {std::pair{"AUTO", root->BattleWindow().AutoButtonLockable()},
                            std::pair{"Menu", root->BattleWindow().MenuButtonLockable()}};
    for (const auto& [button, lockable] : lockables) {
        EXPECT_FALSE(player.Sees("a little later")) << button;
        lockable->SetIsLock(true);
        player.Wait(0.1f);
        // Aims at the middle of where the button is drawn; whatever takes the tap there has to
        // bring up the message.
        player.TapAt(::test::Screenful().Look(*player.Find(button)).middle);
        player.Wait(0.5f);
        EXPECT_TRUE(player.Sees("a little later")) << button;
        player.TakePicture(std::string("build/pictures/battle_locked_") + button + ".png");
        // Lets the message go away, because the next round begins by expecting not to see it.
        player.Wait(4);
    }
}

TEST_F(BattleDisplay, ATapChoosesASkillAndTheNextOneGivesItUp) {
    // Gives the test a second ready card to change to. The first one still has its wait of 8, so
    // the tap on it must report nothing.
    party[3]->wait = 0;
    player.Tap("Card01");
    EXPECT_TRUE(taps.empty() && !cards.IsSelectingIndex()) << "its skill isn't ready";
    player.Tap("Card02");
    Frames(0.3f);
    EXPECT_EQ(cards.CurrentSelectIndex(), 1);
    EXPECT_GT(RiseOf(1), 20);
    player.Tap("Card04");
    Frames(0.3f);
    EXPECT_GT(RiseOf(3), 20);
    EXPECT_FLOAT_EQ(RiseOf(1), 0);
    player.Tap("Card04");
    // Changing from card 1 to card 3 reports just the new choice, with no Cancel for the card left
    // behind. The one Cancel comes from tapping the chosen card again.
    EXPECT_EQ(taps, (std::vector<std::pair<int, InGameUIClickType>>{{1, InGameUIClickType::Select},
                                                                    {3, InGameUIClickType::Select},
                                                                    {3, InGameUIClickType::Cancel}}));
    // EndSkill tells by its result whether a choice was ended: false here, and true further down,
    // where card 1 is chosen again.
    EXPECT_FALSE(cards.EndSkill(InGameUIEndSkillType::Cancel)) << "nothing is chosen any more";

    // A choice made by the automatic play is reported as AutoSelect, so the receiver can tell it
    // from a tap.
    cards.ForceClickSkillButtonByAuto({.SkillIndex = 1});
    EXPECT_EQ(taps.back(), std::pair(1, InGameUIClickType::AutoSelect));
    EXPECT_TRUE(cards.EndSkill(InGameUIEndSkillType::Execute));
    Frames(0.3f);
    EXPECT_FLOAT_EQ(RiseOf(1), 0);
    // Past the last of five cards. It is reported as a Cancel with -1 instead of the number asked
    // for.
    cards.ForceClickSkillButtonByAuto({.SkillIndex = 7});
    EXPECT_EQ(taps.back(), std::pair(-1, InGameUIClickType::Cancel));
    root->QuitUI();
    taps.clear();
    player.Wait(1);
    // The HUD has already quit, so this call must do no harm and leave nothing chosen.
    cards.ForceClickSkillButtonByAuto({.SkillIndex = -1});
    EXPECT_EQ(cards.CurrentSelectIndex(), -1);
}

TEST_F(BattleDisplay, WhoFallsStaysGreyUntilHeHasANewLife) {
    const auto grey = [&] {
        return canvas->FindDeep("Card04")->FindDeep("Fallen")->GetComponent<CanvasGroup>()->Alpha();
    };
    // A member counts as dead from hp 0 downwards, so no other call is needed. The card itself
    // must stay visible under its grey layer, and raising hp has to clear that layer again.
    party[3]->hp = 0;
    Frames(0.5f);
    EXPECT_TRUE(SeesCard(3));
    EXPECT_FLOAT_EQ(grey(), 1);
    party[3]->hp = 100;
    Frames(0.3f);
    EXPECT_TRUE(SeesCard(3));
    EXPECT_FLOAT_EQ(grey(), 0);
}

TEST_F(BattleDisplay, AWindowComesBackAsItWasAskedForLast) {
    using enum battle::UpperWindowTrigger;
    const auto top = canvas->FindDeep("Top");
    // In its place the window's offset is about 0; hidden, it has moved up by at least 1.
    const auto isIn = [&] { return RectangleOf(*top)->AnchoredPosition().y < 1; };
    const auto hasBoss = [&] { return top->Find("Boss")->GetComponent<CanvasGroup>()->Alpha() > 0.9f; };
    auto& window = root->BattleWindow();
    struct Case {
        const char* what;
        battle::UpperWindowTrigger hiddenBy;
        std::function<void()> meanwhile;
        bool isHidden, isBack, isBossBack;
    };
    // The cases share one window and depend on their order. The boss set in the second is still
    // there for the third, and the exit played in the fourth is why the window stays away in the
    // fifth, where nothing else happens.
    const Case cases[] = {
        {"nothing happens", AllIn, [] {}, true, true, false},
        {"a boss comes", AllIn, [&] { window.EnemyStatus_Set(TestBoss()); }, true, true, true},
        {"only the boss leaves", BossIn, [] {}, false, true, true},
        {"the fight ends", AllIn, [&] { window.PlayOutAnim(); }, true, false, false},
        {"it stays away", AllIn, [] {}, true, false, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Two hides overlap in each round. AllIn moves the whole window out, BossIn alone leaves
        // the top in place. The wider hide is released first, yet the window may not return until
        // the boss-only one has gone too.
        auto first = window.AutoReleaseHide(each.hiddenBy);
        auto second = window.AutoReleaseHide(BossIn);
        Frames(0.5f);
        EXPECT_EQ(isIn(), !each.isHidden);
        each.meanwhile();
        // Assigning null lets go of the handle, and that ends its hide.
        first = nullptr;
        Frames(0.5f);
        EXPECT_EQ(isIn(), !each.isHidden) << "somebody still hides it";
        second = nullptr;
        Frames(0.5f);
        EXPECT_EQ(isIn(), each.isBack);
        // The boss is looked at only when the window is back, so isBossBack means nothing in the
        // last two cases.
        if (each.isBack) EXPECT_EQ(hasBoss(), each.isBossBack);
    }
}

// It would lie over whom a show is about.
TEST_F(BattleDisplay, WhatSteersThePartyComesAndGoesWithIt) {
    const auto stick = canvas->FindDeep("Base")->GetComponent<CanvasGroup>();
    // The auto button and the stick have to agree: the one can be tapped exactly when the other is
    // fully opaque.
    const auto expect = [&](bool isThere) {
        Frames(0.5f);
        EXPECT_EQ(player.CanTap("Low/Auto"), isThere);
        EXPECT_EQ(stick->Alpha(), isThere ? 1 : 0);
    };
    expect(true);
    // The hide lasts as long as this handle is held; no separate call shows the controls again.
    auto show = root->UnderWindow().AutoReleaseHide(battle::UnderWindowTrigger::In);
    expect(false);
    show = nullptr;
    expect(true);
}

TEST_F(BattleDisplay, TheSpecialSkillWaitsForItsButton) {
    cards.SetTensionGaugeNum(9.75f);
    Frames(0.3f);
    // Taken and released while the gauge is at 9.75, short of the 10 the button needs. The release
    // has to go back to what the gauge allows, not simply switch the button on.
    auto lock = root->UnderWindow().AutoReleaseUninteractableUnderWindowButton();
    lock = nullptr;
    EXPECT_FALSE(player.CanTap("Fever/Button")) << "a lock that ended gives nobody a full gauge";
    // Both requests come too early. They aren't dropped, since the skill fires once the gauge
    // reaches 10, but they are merged: the second adds no second use.
    cards.ForceClickSkillButtonByAuto({.IsSpecial = true});
    cards.ForceClickSkillButtonByAuto({.IsSpecial = true});
    Frames(1);
    EXPECT_EQ(specials, 0);
    cards.SetTensionGaugeNum(10);
    Frames(1);
    EXPECT_EQ(specials, 1) << "once for both";
    // The forced use didn't lower the gauge, so the button still works. The HUD leaves that to its
    // caller, and the test sets 0 itself to switch the button off.
    player.Tap("Fever/Button");
    EXPECT_EQ(specials, 2);
    cards.SetTensionGaugeNum(0);
    EXPECT_FALSE(player.CanTap("Fever/Button"));
}

TEST_F(BattleDisplay, ANewComboWaitsUntilTheLastTotalHasGone) {
    auto& combo = root->Combo();
    combo.CountUp(12, false, GameConfigParam::ComboEvalulationType::Good);
    // The first number is there within the call itself, before any time has passed.
    EXPECT_TRUE(combo.IsCountingUp() && player.Sees("1"));
    Frames(0.5f);
    EXPECT_FALSE(player.Sees("12"));
    // After 3 s in all the count has reached 12, and the word for its rating is seen with it.
    Frames(2.5f);
    EXPECT_TRUE(!combo.IsCountingUp() && player.Sees("12") && player.Sees("GOOD!"));
    // The total is given before Hide, which takes the count away and leaves the total on show.
    combo.SetTotalDamage(12345);
    combo.Hide(0);
    Frames(0.6f);
    EXPECT_TRUE(player.Sees("12,345") && !player.Sees("COMBO"));
    // Arrives while the old total is still up. For 0.3 s more the total keeps its place; once
    // "COMBO" appears, the total has to be gone, so the two never share the picture.
    combo.CountUp(1, false, GameConfigParam::ComboEvalulationType::None);
    Frames(0.3f);
    EXPECT_TRUE(player.Sees("12,345"));
    player.WaitToSee("COMBO", 3);
    EXPECT_FALSE(player.Sees("12,345"));

    // No combo follows this time, so nothing pushes the total out; it must leave after its own
    // time, within 3.5 s.
    combo.SetTotalDamage(77);
    combo.Hide(0);
    Frames(0.5f);
    EXPECT_TRUE(player.Sees("77"));
    Frames(3);
    EXPECT_FALSE(player.Sees("77")) << "it leaves by itself";
}

TEST_F(BattleDisplay, ACombosTotalIsOutOfThePictureWhileTheFightStandsStill) {
    auto& combo = root->Combo();
    combo.CountUp(2, false, GameConfigParam::ComboEvalulationType::None);
    Frames(0.5f);
    combo.SetTotalDamage(77);
    combo.Hide(0);
    Frames(0.5f);
    EXPECT_TRUE(player.Sees("77"));
    // While the third function returns 0, the total is out of sight. The later call leaves that
    // function out and the total returns, so it was only hidden and its time on show hadn't run
    // out.
    TimeEx::SetGameTimeFunc([] { return false; }, {}, [] { return 0.0f; });
    Frames(0.1f);
    EXPECT_FALSE(player.Sees("77"));
    TimeEx::SetGameTimeFunc([] { return false; });
    Frames(0.1f);
    EXPECT_TRUE(player.Sees("77"));
}

TEST_F(BattleDisplay, AGaugeWithoutAMaximumIsEmpty) {
    TestBoss boss;
    // The share would be 0 / 0. The gauges must show exactly 0; a NaN would fail the comparison,
    // as it equals nothing.
    boss.hp = boss.maxHp = 0;
    root->BattleWindow().EnemyStatus_Set(boss);
    const auto gauge = canvas->FindDeep("Card01")->GetComponent<UIPartsCard>()->HpGauge();
    gauge->SetupHpGauge(0, 0);
    player.Wait(0.1f);
    EXPECT_EQ(canvas->FindDeep("Boss")->FindDeep("Fill")->GetComponent<Image>()->FillAmount(), 0);
    EXPECT_EQ(gauge->GetSceneObject()->Find("Fill")->GetComponent<Image>()->FillAmount(), 0);
}

TEST_F(HudStage, NobodyChoosesSkillsInADuel) {
    const auto root = New<InGameUIPvPRootViewController>();
    root->LoadBattleUI(canvas, resources);
    std::vector<Ref<TestMember>> party{New<TestMember>(), New<TestMember>()};
    int taps = 0;
    for (auto* cards : {&root->PlayerStatus(), &root->OpponentStatus()}) {
        test::Await(cards->SetupCharacterIconUI({party.begin(), party.end()}, true, UIParam::OpponentHpColor,
                                                resources));
        // No readiness callback is given here. The buttons are switched off right after, and the
        // count has to be 0 still at the end.
        cards->Setup_CardClickFunc([&](int, InGameUIClickType) { ++taps; }, nullptr);
        cards->SetSkillButtonInteractable(false);
        cards->PlayStartInCard();
    }
    root->SetOpponentName("Mira");
    root->UpperWindow().PlayStartInUpper();
    // 6000 s would be 100 minutes; the display stops at 99:59.
    root->UpperWindow().TimeLimit()->SetRemainTime(6000);
    player.Wait(1);
    EXPECT_TRUE(player.Sees("Mira") && player.Sees("99:59"));
    EXPECT_FALSE(player.Sees("Card03")) << "nobody is left for it";
    // Releasing a lock must not wake buttons that were off before it, neither the cards of either
    // side nor "AUTO".
    auto lock = root->UnderWindow().AutoReleaseUninteractableUnderWindowButton();
    lock = nullptr;
    for (const char* card : {"Party/Card01", "Head/Card01"}) EXPECT_FALSE(player.CanTap(card));
    EXPECT_FALSE(player.CanTap("AUTO"));
    // The word is seen after half a second and gone a second later without being told to leave.
    root->PlayStartAnimation(resources);
    player.Wait(0.5f);
    player.TakePicture("build/pictures/battle_duel.png");
    EXPECT_TRUE(player.Sees("FIGHT!"));
    player.Wait(1);
    EXPECT_FALSE(player.Sees("FIGHT!"));
    root->QuitUI();
    player.Wait(0.5f);
    EXPECT_FALSE(player.Sees("Mira"));
    EXPECT_EQ(taps, 0);
}

}  // namespace
}  // namespace game::screens
