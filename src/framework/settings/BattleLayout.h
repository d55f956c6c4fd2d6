/*
 * Gives the battle's code fixed texts for sequences and animations, and turns the layout's enum
 * members into names or hashes. The public getters all go through NameOf, which checks the range,
 * and the hash getters pass its result on to HashOf. As the texts come from the enum members,
 * renaming a member also changes what the animator is asked for.
 */
#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

// Names of the battle's sequences and of the animations around it.
namespace game {

// The texts repeat the member names, except that Skill_None is just "None".
struct BattleSequenceName {
    static constexpr const char* Skill_RangeAttack = "Skill_RangeAttack";
    static constexpr const char* Skill_FastMove = "Skill_FastMove";
    static constexpr const char* Skill_Heal = "Skill_Heal";
    static constexpr const char* Skill_BeamAttack = "Skill_BeamAttack";
    static constexpr const char* Skill_Assemble = "Skill_Assemble";
    static constexpr const char* Skill_Buff = "Skill_Buff";
    static constexpr const char* Skill_BombEffect = "Skill_BombEffect";
    static constexpr const char* Skill_BombAttack = "Skill_BombAttack";
    static constexpr const char* Skill_Blow = "Skill_Blow";
    static constexpr const char* Skill_None = "None";

    // Built from the constants above, so a changed text carries over. The entries are pointers: a
    // lookup must compare characters, not addresses.
    static constexpr const char* InhibitionStoppedSequenceNames[] = {Skill_FastMove, Skill_Blow,
                                                                     Skill_BeamAttack};
};

struct BattleSequenceCategory {
    static constexpr const char* Skill = "Skill";
};

// Triggers and states have the names of their members; without one, the name is empty and the hash 0.
struct InGame_UILayoutBattle_static {
    // Counting starts at 0 after _Invalid, so BossIn is 0, AllIn 3 and _Max 4. New members belong
    // before _Max.
    INNER_ENUM(UpperWindowTrigger, _Invalid = -1, BossIn, BossOut, Out, AllIn, _Max);
    INNER_ENUM(UnderWindowTrigger, _Invalid = -1, Out, In, _Max);
    INNER_ENUM(CardAnimTrigger, _Invalid = -1, In, Out, Idle, Select, NoSelect, SelectLine, InImmediately,
               _Max);
    // Numbered apart from CardAnimTrigger: In is 1 here but 0 there. Don't cast one to the other;
    // go by name.
    INNER_ENUM(CardAnimName, _Invalid = -1, Disable, In, Out, Idle, Select, SelectOut, NoSelect, NoSelectOut,
               ActiveLoop, ActiveInLineLayer, ActiveLoopLineLayer, ActiveOutLineLayer, SelectLine,
               SelectLineLayer, SelectLineLineLayer, InImmediately, _Max);

    static inline const char* Frame_AnimName_In = "vignette_anim_in";
    static inline const char* Frame_AnimName_Out = "vignette_anim_out";
    static inline const char* TriggerName_TensionGaugeUp = "Up";
    static inline const char* TriggerName_TensionGaugeNormal = "Normal";
    static inline const char* Tension_Gauge_Effect_On_Trigger = "On";
    static constexpr const char* TriggerName_CardCost_On = "On";
    static constexpr const char* TriggerName_CardCost_Disable = "Disable";
    static constexpr const char* AnimName_CardSkill_On = "On";
    static constexpr const char* AnimName_CardSkill_Off = "Off";
    static constexpr const char* AnimName_CardSkill_Disable = "Disable";
    static constexpr int AnimLayer_CardLine = 1;
    static constexpr int CARD_KEY_ALL = -1;

    static std::string GetUpperWindowTriggerName(UpperWindowTrigger type) { return NameOf(type); }
    static std::string GetUnderWindowTriggerName(UnderWindowTrigger type) { return NameOf(type); }
    static std::string GetCardAnimTriggerName(CardAnimTrigger type) { return NameOf(type); }
    static std::string GetCardAnimName(CardAnimName type) { return NameOf(type); }
    // Hashes the name anew on each call, so keep the result where it is needed often.
    static int GetUpperWindowTriggerHash(UpperWindowTrigger type) { return HashOf(NameOf(type)); }
    static int GetUnderWindowTriggerHash(UnderWindowTrigger type) { return HashOf(NameOf(type)); }
    static int GetCardAnimTriggerHash(CardAnimTrigger type) { return HashOf(NameOf(type)); }
    static int GetCardAnimHash(CardAnimName type) { return HashOf(NameOf(type)); }

private:
    // One template serves the four enums; each has to have _Invalid and _Max.
    template <class E>
    static std::string NameOf(E type) {
        // Both bounds are excluded: BossIn (0) gives "BossIn", while _Invalid (-1) and _Max (4)
        // give an empty text.
        return type > E::_Invalid && type < E::_Max ? EnumText(type) : std::string();
    }
    static int HashOf(const std::string& name);
};

}  // namespace game
