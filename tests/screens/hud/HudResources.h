/*
 * Feeds the HUD tests with real layouts and pictures, and with a party member whose state is plain
 * fields. Getters turn a request into a content address; small private helpers load it the first
 * time and afterwards return the same object. The caches own what they hold and callers get plain
 * pointers, so this object has to outlive their use. Character models are the exception to lookup
 * by name, being dealt out in the order of the requests. Test members are changed directly by a
 * test and read through the view model interface.
 */
#pragma once

#include <map>

#include "battle/flow/HudPorts.h"
#include "platform/content/Catalogs.h"
#include "platform/draw/Sprite.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "tests/ui/resources/SilentBattleResources.h"
#include "ui/effects/CameraAnimationInfoList.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {

// The layouts of the game's own content, and its pictures of people.
class HudResources final
    : public Object,
      public Implements<ui::IGlobalBattleResourceSource, ui::SilentBattleResources, ui::IGameResourceSource> {
    using Layout = Ptr<SceneObject>;

public:
    Layout GetUIBattleUILayoutBattle() const override { return Get("Battle/UI_Layout_Battle"); }
    Layout GetUIBattleUILayoutTeamStatus() const override { return Get("Battle/UI_Layout_TeamStatus"); }
    Layout GetUIBattleAnnounceUILayoutAnnounceStart() const override {
        return Get("BattleAnnounce/UI_Layout_AnnounceStart");
    }
    Layout GetUIBattleUILayoutDamageNumParent() const override {
        return Get("Battle/UI_Layout_DamageNumParent");
    }
    Layout GetUIBattleUILayoutDamageNum() const override { return Get("Battle/UI_Layout_DamageNum"); }
    Layout GetUIBattleUILayoutVarCriticalNum() const override {
        return Get("Battle/UI_LayoutVar_CriticalNum");
    }
    Layout GetUIBattleAnnounceUILayoutCutIn() const override { return Get("BattleAnnounce/UI_Layout_CutIn"); }
    Layout GetUIBattleUILayoutRaid() const override { return Get("Raid/UI_Layout_Raid"); }
    Layout GetUIBattleUILayoutFriendBattle() const override {
        return Get("FriendBattle/UI_Layout_FriendBattle");
    }
    Layout GetUIBattleUILayoutGameStartAnimation() const override {
        return Get("FriendBattle/UI_Layout_AnnounceFriendBattleStart");
    }
    // No result layout is offered, so a part that asks for one has to cope with null.
    Layout GetUIResultUILayoutResult() const override { return nullptr; }
    Layout GetUIBattleUILayoutInGameCloud() const override { return Get("Battle/UI_Layout_Cloud"); }

    Ptr<Sprite> GetCharacterIcon(const std::string& iconName) const override {
        // The prefix picks the folder: "chr_moss_hare" lacks it and becomes "Art/chr_moss_hare",
        // while names with it are looked up among the character icons.
        return Picture((iconName.starts_with("character_") ? "Image/CharacterIcon/" : "Art/") + iconName);
    }
    Ptr<Sprite> GetCharacterIconRank(int) const override {
        // The rank is ignored; every member gets the same frame.
        return Picture("Image/CharacterIcon/CharacterIcon_RarityR");
    }
    Layout GetSpecialSkillCutInPrefab() const override { return Find("Prefabs/Battle/SpecialSkillCutIn"); }
    Layout GetCharacterModel(const std::string&) const override {
        // The name asked for plays no part. The first request gets the first of the crew, the
        // second the next; with a crew of two, the third gets "MossHare". Every request uses up a
        // place, even a repeated one.
        const size_t index = _askedModels++;
        return Find("Prefabs/Characters/character_" + (index < _crew.size() ? _crew[index] : "MossHare"));
    }
    // Starts the count again as well, so it has to be called before the models of the new crew are
    // requested.
    void SetCrew(std::vector<std::string> names) {
        _crew = std::move(names);
        _askedModels = 0;
    }
    Layout GetDioramaPrefab(const std::string& name) const override {
        return Find("Prefabs/Dioramas/" + name);
    }
    Layout GetMovePointFlag00Prefab() const override {
        return Find("Prefabs/Effects/InGame/Eff_Move_PointFlag_000_CMN");
    }

private:
    std::vector<std::string> _crew;  // whose models are asked for next; hares follow
    mutable size_t _askedModels = 0;

    Layout Get(const std::string& name) const { return Find("Prefabs/UI/InGame/" + name); }
    Layout Find(const std::string& address) const {
        // Makes an empty entry for a new address. If loading throws, the entry stays empty and the
        // next request tries again.
        auto& layout = _layouts[address];
        if (!layout) {
            // The original is made under an inactive parent, so it doesn't come alive in the
            // scene. It has to be taken out before the parent is destroyed, or it would go with
            // it.
            const auto place = SceneObject::CreateInactive("Originals");
            layout = Instantiate(address, place)->TakeOut();
            DestroyNow(place);
        }
        return layout;
    }
    Ptr<Sprite> Picture(const std::string& address) const {
        // Works like the layouts: loaded once for each address, then shared by all who ask.
        auto& picture = _pictures[address];
        if (!picture) picture = Ref<Sprite>::Share(Cast<Sprite>(LoadContent(address, TypeOf<Sprite>())));
        return picture;
    }
    // Mutable because the getters are const and still fill the caches.
    mutable std::map<std::string, Ref<SceneObject>> _layouts;
    mutable std::map<std::string, Ref<Sprite>> _pictures;
};

// Somebody whose card is shown.
class TestMember final : public Object, public Implements<battle::IUnitCharacterStatusViewModel> {
public:
    game::EnumElementType EnumElementType() const override { return element; }
    bool IsLeader() const override { return isLeader; }
    // Follows from hp, so a test fells or revives a member by changing that one number.
    bool IsDead() const override { return hp <= 0; }
    bool IsInSkill() const override { return isInSkill; }
    std::string IconName() const override { return icon; }
    int Rank() const override { return 2; }
    int Level() const override { return 7; }
    int64_t Hp() const override { return hp; }
    // With a maximum of 100, hp reads as a percentage: 42 fills the gauge to 0.42.
    int64_t MaxHp() const override { return 100; }
    // The share is taken of 12 s: a wait of 3 gives 0.25, and 0 means ready. Waits above 12 would
    // go past 1.
    float SkillCooldownTimeRate() const override { return wait / 12; }
    float SkillCooldownTime() const override { return wait; }
    bool IsColorDiff() const override { return false; }
    void SetStatusIconList(Ptr<battle::ICharacterStatusIconPresenter>) override {}
    void SetSkillUiIndex(int skillUiIndex) override { index = skillUiIndex; }

    game::EnumElementType element = game::EnumElementType::Green;
    std::string icon = "chr_moss_hare";
    bool isLeader = false, isInSkill = false;
    int64_t hp = 100;
    float wait = 0;  // for its skill
    // Stays -1 until a card claims the member through SetSkillUiIndex.
    int index = -1;
};

}  // namespace game::screens
