/*
 * Turns animator names into 32-bit numbers during compilation, so code can name states and
 * triggers by number without hashing at run time. A value depends on its quoted text alone, so
 * members for different animators can be equal: "Loop" is hashed for four of them. The text has to
 * match the name in the animator's data, which the compiler can't check. After the hashes come
 * plain strings for layers and event keys, with a header character and a set of separators for
 * special event texts. Nothing here holds state, so no order of use matters.
 */
#pragma once

#include "platform/animation/NameHash.h"

namespace game {

// The states and triggers of the game's animators.
struct AnimationParam {
    // The quoted text decides the value, not the member's name: renaming the member changes
    // nothing, while editing the text breaks the match with the animator.
    static constexpr int32_t AnimatorHash_Idle = platform::NameHash("Idle");
    static constexpr int32_t AnimatorHash_Jump = platform::NameHash("Jump");
    static constexpr int32_t AnimatorHash_Walk = platform::NameHash("Walk");
    static constexpr int32_t AnimatorHash_Dash = platform::NameHash("Dash");
    static constexpr int32_t AnimatorHash_Attack = platform::NameHash("Attack");
    static constexpr int32_t AnimatorHash_Skill = platform::NameHash("Skill");
    static constexpr int32_t AnimatorHash_DamageS = platform::NameHash("DamageS");
    static constexpr int32_t AnimatorHash_DamageL = platform::NameHash("DamageL");
    static constexpr int32_t AnimatorHash_EnemyDead = platform::NameHash("EnemyDead");
    static constexpr int32_t AnimatorHash_SkillDead = platform::NameHash("SkillDead");
    static constexpr int32_t AnimatorHash_Stun = platform::NameHash("Stun");
    static constexpr int32_t AnimatorHash_DropDead = platform::NameHash("DropDead");
    static constexpr int32_t AnimatorHash_Happy = platform::NameHash("Happy");
    static constexpr int32_t AnimatorHash_AttackKeep = platform::NameHash("AttackKeep");
    static constexpr int32_t AnimatorHash_GachaVignetteIn = platform::NameHash("GachaVignetteIn");
    // Here the text isn't the member's ending: look for "Active" in the animator, not
    // "CoveringOwner".
    static constexpr int32_t AnimatorHash_CoveringOwner = platform::NameHash("Active");
    static constexpr int32_t AnimatorHash_Kyorokyoro = platform::NameHash("Kyorokyoro");
    static constexpr int32_t AnimatorHash_StartInGameJump1 = platform::NameHash("StartInGameJump1");
    static constexpr int32_t AnimatorHash_StartInGameJump2 = platform::NameHash("StartInGameJump2");
    static constexpr int32_t AnimatorHash_BossMenacing = platform::NameHash("BossMenacing");
    static constexpr int32_t AnimatorHash_BossAppear = platform::NameHash("BossAppear");
    // The whole text is hashed, underscore included, so this can't be derived from the BossAppear
    // hash by adding an ending to it.
    static constexpr int32_t AnimatorHash_BossAppear_InorganicMatter =
        platform::NameHash("BossAppear_InorganicMatter");
    static constexpr int32_t AnimatorHash_PlayeDamage = platform::NameHash("PlayeDamage");
    // From here on triggers carry an "is" before the name. "Idle" and "isIdle" are separate texts,
    // so a state's hash won't do where its trigger is wanted. Both are int32_t, and the compiler
    // accepts either.
    static constexpr int32_t TriggerHash_Idle = platform::NameHash("isIdle");
    static constexpr int32_t TriggerHash_Jump = platform::NameHash("isJump");
    static constexpr int32_t TriggerHash_Walk = platform::NameHash("isWalk");
    // The end of walking has a trigger of its own; AttackKeep, Dash and SkillUnique below have
    // such pairs too.
    static constexpr int32_t TriggerHash_WalkEnd = platform::NameHash("isWalkEnd");
    static constexpr int32_t TriggerHash_Attack = platform::NameHash("isAttack");
    static constexpr int32_t TriggerHash_Skill = platform::NameHash("isSkill");
    static constexpr int32_t TriggerHash_DamageS = platform::NameHash("isDamageS");
    static constexpr int32_t TriggerHash_EnemyDead = platform::NameHash("isEnemyDead");
    static constexpr int32_t TriggerHash_SkillDead = platform::NameHash("isSkillDead");
    static constexpr int32_t TriggerHash_DeadColor = platform::NameHash("isDeadColor");
    // The text has no "Color" at its end, unlike those of DeadColor, RecoverColor and DamageColor.
    static constexpr int32_t TriggerHash_SelectionColor = platform::NameHash("isSelection");
    static constexpr int32_t TriggerHash_RecoverColor = platform::NameHash("isRecoverColor");
    static constexpr int32_t TriggerHash_Kyorokyoro = platform::NameHash("isKyorokyoro");
    static constexpr int32_t TriggerHash_DamageColor = platform::NameHash("isDamageColor");
    static constexpr int32_t TriggerHash_Stun = platform::NameHash("isStun");
    static constexpr int32_t TriggerHash_AttackKeep = platform::NameHash("isAttackKeep");
    static constexpr int32_t TriggerHash_AttackKeepEnd = platform::NameHash("isAttackKeepEnd");
    static constexpr int32_t TriggerHash_Dash = platform::NameHash("isDash");
    static constexpr int32_t TriggerHash_DashEnd = platform::NameHash("isDashEnd");
    // For the three CommonObject states the text is all that follows "AnimatorHash_", number
    // included.
    static constexpr int32_t AnimatorHash_CommonObject_WorldIdle00 =
        platform::NameHash("CommonObject_WorldIdle00");
    static constexpr int32_t AnimatorHash_CommonObject_WorldVanish00 =
        platform::NameHash("CommonObject_WorldVanish00");
    static constexpr int32_t AnimatorHash_CommonObject_WorldAppear00 =
        platform::NameHash("CommonObject_WorldAppear00");
    // Stands apart from the plain "isSkill" trigger: the longer text is hashed as a whole, so
    // setting one doesn't name the other.
    static constexpr int32_t TriggerHash_SkillUnique = platform::NameHash("isSkillUnique");
    static constexpr int32_t TriggerHash_SkillUniqueEnd = platform::NameHash("isSkillUniqueEnd");
    // These three texts are in lower case, while the general In, Out and Idle members hash "In",
    // "Out" and "Idle". Keep the case when editing, and don't merge the two sets.
    static constexpr int32_t AnimatorHash_TapFlag_In = platform::NameHash("in");
    static constexpr int32_t AnimatorHash_TapFlag_Idle = platform::NameHash("idle");
    static constexpr int32_t AnimatorHash_TapFlag_Out = platform::NameHash("out");
    // The same text as the AllIn member of UpperWindowTrigger in BattleLayout.h, which is hashed
    // from its member name. A change of the trigger's name has to be made in both places.
    static constexpr int32_t AnimatorHash_UpperWindow_AllIn = platform::NameHash("AllIn");
    // Equal to AnimatorHash_Loop and to the two other members made from "Loop". They are kept
    // apart by use, so that one animator's text can change without touching the others.
    static constexpr int32_t AnimatorHash_Skill_RangeFan_Loop = platform::NameHash("Loop");
    // "End" is also the text of SurveyPoint_End and Discovery_Cloud_Hide, so the three values are
    // equal.
    static constexpr int32_t AnimatorHash_Skill_RangeFan_End = platform::NameHash("End");
    // Only "Shape_Angle" is hashed; the Skill_RangeFan part of the member's name says where it
    // belongs and doesn't enter the value.
    static constexpr int32_t AnimatorHash_Skill_RangeFan_Shape_Angle = platform::NameHash("Shape_Angle");
    static constexpr int32_t AnimatorHash_Skill_RangeFan_Shape_Radius = platform::NameHash("Shape_Radius");
    // The two cubes' texts aren't built alike: the boss's ends in "_Start" and the player's
    // doesn't. One can't be made from the other by swapping the word.
    static constexpr int32_t AnimatorHash_DeadCube_Player = platform::NameHash("DropItem_PlayerDead");
    static constexpr int32_t AnimatorHash_DeadCube_Boss = platform::NameHash("DropItem_BossDead_Start");
    static constexpr int32_t AnimatorHash_MapDiscover_Start = platform::NameHash("MapDiscover_Start");
    static constexpr int32_t AnimatorHash_MapDiscover_End = platform::NameHash("MapDiscover_End");
    // The DioramaBox members hash texts that begin with "vinet_box_". Searching the animators for
    // "Diorama" won't find these states.
    static constexpr int32_t AnimatorHash_DioramaBoxIdle = platform::NameHash("vinet_box_idle");
    static constexpr int32_t AnimatorHash_DioramaBoxIn = platform::NameHash("vinet_box_in");
    // The words are turned round: ShortIn stands for "in_short".
    static constexpr int32_t AnimatorHash_DioramaBoxShortIn = platform::NameHash("vinet_box_in_short");
    static constexpr int32_t AnimatorHash_DioramaBoxOut = platform::NameHash("vinet_box_out");
    static constexpr int32_t AnimatorHash_DioramaBoxTouch = platform::NameHash("vinet_box_touch");
    static constexpr int32_t AnimatorHash_DioramaBoxHighlight = platform::NameHash("vinet_box_highlight");
    static constexpr int32_t AnimatorHash_DioramaBoxSelectIn = platform::NameHash("vinet_box_select_in");
    static constexpr int32_t AnimatorHash_DioramaBoxSelectDecision =
        platform::NameHash("vinet_box_select_decision");
    // The base and the diorama itself have separate In and Out states, with
    // "vinet_ground_white_base_" and "vinet_diorama_" before them. Playing one pair doesn't name
    // the other.
    static constexpr int32_t AnimatorHash_DioramaBaseIn = platform::NameHash("vinet_ground_white_base_in");
    static constexpr int32_t AnimatorHash_DioramaBaseOut = platform::NameHash("vinet_ground_white_base_out");
    static constexpr int32_t AnimatorHash_DioramaIn = platform::NameHash("vinet_diorama_in");
    static constexpr int32_t AnimatorHash_DioramaOut = platform::NameHash("vinet_diorama_out");
    static constexpr int32_t AnimatorHash_DioramaIngameStart = platform::NameHash("vinet_ingame_start");
    // Unlike the box states above, the marker's texts have no prefix.
    static constexpr int32_t AnimatorHash_DioramaMarkerDefault = platform::NameHash("Default");
    static constexpr int32_t AnimatorHash_DioramaMarkerSelect = platform::NameHash("Select");
    // Has the same value as AnimatorHash_Idle, since both hash "Idle".
    static constexpr int32_t AnimatorHash_ShipIdle = platform::NameHash("Idle");
    static constexpr int32_t AnimatorHash_ShipMoveLand = platform::NameHash("MoveLand");
    static constexpr int32_t AnimatorHash_ShipMoveSea = platform::NameHash("MoveSea");
    // General names that fit more than one animator. A hash therefore doesn't tell which animator
    // it belongs to, and a switch that lists both this and AnimationHash_UIFever_In won't compile,
    // because its case labels would be equal.
    static constexpr int32_t AnimatorHash_In = platform::NameHash("In");
    static constexpr int32_t AnimatorHash_Out = platform::NameHash("Out");
    // "Disabled" here and "Disable" four lines below are two texts, so check which one the
    // animator has before choosing.
    static constexpr int32_t AnimatorHash_Disabled = platform::NameHash("Disabled");
    static constexpr int32_t AnimatorHash_On = platform::NameHash("On");
    static constexpr int32_t AnimatorHash_Off = platform::NameHash("Off");
    static constexpr int32_t AnimatorHash_Hide = platform::NameHash("Hide");
    static constexpr int32_t AnimatorHash_Disable = platform::NameHash("Disable");
    static constexpr int32_t AnimatorHash_Loop = platform::NameHash("Loop");
    // The UI triggers from here on have no "is" before their text, unlike the earlier ones.
    static constexpr int32_t TriggerHash_TeamStatus_Damage = platform::NameHash("Damage");
    // Left and Right come twice, as states and as triggers, from the same two texts.
    // AnimatorHash_UIDamage_Right equals TriggerHash_UIDamage_Right, so only the call that takes
    // the number decides whether a state or a trigger is meant.
    static constexpr int32_t AnimatorHash_UIDamage_Right = platform::NameHash("Right");
    static constexpr int32_t AnimatorHash_UIDamage_Left = platform::NameHash("Left");
    static constexpr int32_t TriggerHash_UIDamage_Right = platform::NameHash("Right");
    static constexpr int32_t TriggerHash_UIDamage_Left = platform::NameHash("Left");
    // Shares its text with TriggerHash_UIAcquiredItem_Count: there "Count" is a trigger, here a
    // state.
    static constexpr int32_t AnimatorHash_UICombo_Count = platform::NameHash("Count");
    static constexpr int32_t AnimatorHash_UICombo_10Combo = platform::NameHash("10Combo");
    // Equal to AnimatorHash_Disable; the different start of the member's name has no effect on the
    // value.
    static constexpr int32_t AnimationHash__UICombo_TotalDamage_Disable = platform::NameHash("Disable");
    // "BtnIn" is hashed again for UISurveyResult_ButtonIn, there as a state.
    static constexpr int32_t TriggerHash_UIFever_BtnIn = platform::NameHash("BtnIn");
    static constexpr int32_t TriggerHash_UIFever_BtnOut = platform::NameHash("BtnOut");
    static constexpr int32_t AnimatorNash_UIFever_BtnLoop = platform::NameHash("BtnLoop");
    static constexpr int32_t AnimationHash_UIFever_In = platform::NameHash("In");
    static constexpr int32_t TriggerHash_GradeGauge_GaugeGlow = platform::NameHash("GaugeGlow");
    static constexpr int32_t TriggerHash_GradeGauge_Bounce = platform::NameHash("Bounce");
    // The full text counts, "ANM_" and number included; another cut needs a constant of its own.
    static constexpr int32_t AnimationHash_ANM_Demo_Cut_Background_00 =
        platform::NameHash("ANM_Demo_Cut_Background_00");
    // Made from the bare "Loop", while the icon's member below hashes a longer text. The two
    // aren't interchangeable.
    static constexpr int32_t AnimatorHash_UILayout_TapSet_Tutorial_Skill_Target = platform::NameHash("Loop");
    // Everything in the quotes is hashed, also the part before "@". "Loop" alone would be another
    // text and wouldn't find this state.
    static constexpr int32_t AnimatorHash_UILayout_TapSet_Tutorial_Skill_Target_Icon_Loop =
        platform::NameHash("UI_Layout_Discovery_TapSet@Loop");
    static constexpr int32_t AnimatorHash_UIParts_VirtualPad_TapIcon_Loop = platform::NameHash("Loop");
    static constexpr int32_t AnimatorHash_UIParts_VirtualPad_TapIcon_FadeOut = platform::NameHash("FadeOut");
    static constexpr int32_t AnimatorHash_UIParts_VirtualPad_TapIcon_Blinking =
        platform::NameHash("Blinking");
    // The part after "@" is "loop" in lower case, whereas the TapSet text above ends in "Loop".
    static constexpr int32_t AnimatorHash_UICampaign_Loop = platform::NameHash("UI_Layout_Campaign@loop");
    // "Normal" is hashed for the button and for the status icon as well, so all three values are
    // equal.
    static constexpr int32_t AnimatorHash_UIAcquiredItem_Normal = platform::NameHash("Normal");
    static constexpr int32_t TriggerHash_UIAcquiredItem_Count = platform::NameHash("Count");
    static constexpr int32_t AnimatorHash_UIBattle_Result_Clear = platform::NameHash("Clear");
    static constexpr int32_t AnimatorHash_UIBattle_Result_GameOver = platform::NameHash("GameOver");
    static constexpr int32_t AnimatorHash_UIFormation_ChangeTeam = platform::NameHash("ChangeTeam");
    static constexpr int32_t AnimatorHash_UIFormation_ReturnList = platform::NameHash("ReturnList");
    // DragOn stands for "Drag", without "On"; its counterpart does keep "Off".
    static constexpr int32_t AnimatorHash_UIFormation_DragOn = platform::NameHash("Drag");
    static constexpr int32_t AnimatorHash_UIFormation_DragOff = platform::NameHash("DragOff");
    static constexpr int32_t AnimatorHash_UIButton_Normal = platform::NameHash("Normal");
    static constexpr int32_t AnimatorHash_UIButton_Pressed = platform::NameHash("Pressed");
    static constexpr int32_t AnimatorHash_UIButton_Selected = platform::NameHash("Selected");
    // Left and Right play as they are; for the reverse direction the texts end in "Re", not in
    // "Reverse".
    static constexpr int32_t AnimatorHash_UIFooter_Right = platform::NameHash("Right");
    static constexpr int32_t AnimatorHash_UIFooter_Left = platform::NameHash("Left");
    static constexpr int32_t AnimatorHash_UIFooter_RightReverse = platform::NameHash("RightRe");
    static constexpr int32_t AnimatorHash_UIFooter_LeftReverse = platform::NameHash("LeftRe");
    // The results come in four forms, whose texts end in nothing, "Item", "Rank" or "RankItem".
    // Take the constant that fits both the level or rank case and the item case.
    static constexpr int32_t AnimatorHash_UITraining_ResultIn = platform::NameHash("RsultIn");
    // The item's text below has more in front than this one, so adding "Item" to "LevelUP" doesn't
    // give it.
    static constexpr int32_t AnimatorHash_UITraining_LevelUp = platform::NameHash("LevelUP");
    static constexpr int32_t AnimatorHash_UITraining_ResultInItem = platform::NameHash("RsultInItem");
    static constexpr int32_t AnimatorHash_UITraining_LevelUpItem = platform::NameHash("RsultLevelUPItem");
    static constexpr int32_t AnimatorHash_UITraining_ResultInRank = platform::NameHash("RsultInRank");
    static constexpr int32_t AnimatorHash_UITraining_RankUp = platform::NameHash("RsultRankUP");
    static constexpr int32_t AnimatorHash_UITraining_ResultInRankItem = platform::NameHash("RsultInRankItem");
    static constexpr int32_t AnimatorHash_UITraining_RankupItem = platform::NameHash("RsultRankUPItem");
    // The first of the three loops has no number in its text, so a name built from an index must
    // treat 1 apart: "StatusLoop", then "StatusLoop2" and "StatusLoop3".
    static constexpr int32_t AnimatorHash_UITraining_StatusLoop = platform::NameHash("StatusLoop");
    static constexpr int32_t AnimatorHash_UITraining_StatusLoop2 = platform::NameHash("StatusLoop2");
    static constexpr int32_t AnimatorHash_UITraining_StatusLoop3 = platform::NameHash("StatusLoop3");
    // A skill's result is found under "Inheritance" in the animator, not under "SkillUp".
    static constexpr int32_t AnimatorHash_UITraining_ResultSkillUpSuccess =
        platform::NameHash("InheritanceSucess");
    static constexpr int32_t AnimatorHash_UITraining_ResultSkillUpFailure =
        platform::NameHash("InheritanceFailure");
    static constexpr int32_t AnimatorHash_UITraining_NormalSuccess = platform::NameHash("NormalSuccess");
    static constexpr int32_t AnimatorHash_UITraining_GreatSuccess = platform::NameHash("GreatSuccess");
    static constexpr int32_t AnimatorHash_UITraining_SuperSuccess = platform::NameHash("SuperSuccess");
    static constexpr int32_t AnimatorHash_UITraining_Disable = platform::NameHash("Disable");
    static constexpr int32_t AnimatorHash_UITraining_StatusIn = platform::NameHash("StatusIn");
    static constexpr int32_t AnimatorHash_UITraining_StatusOut = platform::NameHash("StatusOut");
    static constexpr int32_t AnimatorHash_UITraining_RankIn = platform::NameHash("RankIn");
    static constexpr int32_t AnimatorHash_UITraining_RankOut = platform::NameHash("RankOut");
    // The side is a single letter inside the text: Right gives "MapCameraR_Start" and Left
    // "MapCameraL_Start".
    static constexpr int32_t AnimatorHash_Training_Camera_Right = platform::NameHash("MapCameraR_Start");
    static constexpr int32_t AnimatorHash_Training_Camera_Left = platform::NameHash("MapCameraL_Start");
    // The level's text is the plain "DirectionStage"; the rank's is the same with "RankUp" after
    // it.
    static constexpr int32_t AnimatorHash_Training_Direction_LevelUp = platform::NameHash("DirectionStage");
    static constexpr int32_t AnimatorHash_Training_Direction_RankUp =
        platform::NameHash("DirectionStageRankUp");
    // Again the texts "Left" and "Right", so these equal the UIDamage and UIFooter members of the
    // same side.
    static constexpr int32_t AnimatorHash_UISurveyPlan_ChangeTeamLeft = platform::NameHash("Left");
    static constexpr int32_t AnimatorHash_UISurveyPlan_ChangeTeamRight = platform::NameHash("Right");
    static constexpr int32_t AnimatorHash_UISurveyPlan_ChangePhoto = platform::NameHash("CangeBehaind");
    static constexpr int32_t AnimatorHash_UISurveyPlan_BackPhoto = platform::NameHash("CangeFront");
    static constexpr int32_t AnimatorHash_UISurveyResult_ChangePage = platform::NameHash("PageChange");
    static constexpr int32_t AnimatorHash_UIDropReward_Icon = platform::NameHash("Icon");
    static constexpr int32_t AnimatorHash_UIDropReward_Cube = platform::NameHash("Cube");
    static constexpr int32_t AnimatorHash_UISurveyResult_ButtonIn = platform::NameHash("BtnIn");
    // The "2P" forms are separate states beside those without it: "BtnIn" and "BtnIn2P" each need
    // their own constant.
    static constexpr int32_t AnimatorHash_UISurveyResult_ButtonIn2 = platform::NameHash("BtnIn2P");
    // PageSkip is the state "Out1P"; the member's name tells its use and not its text.
    static constexpr int32_t AnimatorHash_UISurveyResult_PageSkip = platform::NameHash("Out1P");
    static constexpr int32_t AnimatorHash_UISurveyResult_IconZoom = platform::NameHash("IconZoom");
    static constexpr int32_t AnimatorHash_UISurveyResult_StatusOpen = platform::NameHash("StatusOpen");
    // Hashed with its prefix, "UI_Layout_Result@In2P", while its neighbours use short texts.
    static constexpr int32_t AnimatorHash_UISurveyResult_In2p = platform::NameHash("UI_Layout_Result@In2P");
    static constexpr int32_t AnimatorHash_UISurveyResult_ButtonOut2 = platform::NameHash("BtnOut2P");
    static constexpr int32_t AnimatorHash_SurveyPoint_End = platform::NameHash("End");
    static constexpr int32_t AnimatorHash_UIMenu_Tap = platform::NameHash("Tap");
    // For the image the texts end in "Chr", for the model in "3D". The model has an Out state
    // besides, which the image lacks.
    static constexpr int32_t AnimatorHash_UIStatus_PickupImage = platform::NameHash("CangeChr");
    static constexpr int32_t AnimatorHash_UIStatus_ReturnImage = platform::NameHash("ReturnChr");
    static constexpr int32_t AnimatorHash_UIStatus_PickupModel = platform::NameHash("Cange3D");
    static constexpr int32_t AnimatorHash_UIStatus_ReturnModel = platform::NameHash("Return3D");
    static constexpr int32_t AnimatorHash_UIStatus_OutModel = platform::NameHash("Out3D");
    // The text says "Select" where the member says "Selected", followed by the colour.
    static constexpr int32_t AnimatorHash_UIHistoryPortal_SelectedRed = platform::NameHash("SelectRed");
    static constexpr int32_t AnimatorHash_UIHistoryPortal_SelectedGreen = platform::NameHash("SelectGreen");
    static constexpr int32_t AnimatorHash_UIHistoryPortal_SelectedBlue = platform::NameHash("SelectBlue");
    // Hiding the cloud means the state "End"; it isn't the "Hide" of AnimatorHash_Hide.
    static constexpr int32_t AnimatorHash_Discovery_Cloud_Hide = platform::NameHash("End");
    // These three are triggers whose texts have no "is". "Discovery" and "DiscoveryOut" are two
    // triggers, not one with a value.
    static constexpr int32_t TriggerHash_Discovery_Shake = platform::NameHash("Shake");
    static constexpr int32_t TriggerHash_Discovery_Discovery = platform::NameHash("Discovery");
    static constexpr int32_t TriggerHash_Discovery_DiscoveryOut = platform::NameHash("DiscoveryOut");
    static constexpr int32_t AnimatorHash_UIFriendRecord_In = platform::NameHash("FriendRecordIn");
    static constexpr int32_t AnimatorHash_UIFriendRecord_Out = platform::NameHash("FriendRecordOut");
    // Like the PvP text below, this one includes the part before "@"; the general "In" hash
    // doesn't stand for it.
    static constexpr int32_t AnimatorHash_UIAnnounceStart_Play = platform::NameHash("UI_Announce_Start@In");
    static constexpr int32_t AnimatorHash_PvP_Start_Play =
        platform::NameHash("UI_Announce_FriendBattleStart@In");
    static constexpr int32_t AnimatorHash_UIStatusIcon_Normal = platform::NameHash("Normal");
    static constexpr int32_t AnimatorHash_UIStatusIcon_Small = platform::NameHash("Small");

    // From here on the constants are texts, not hashes. They are C strings, so compare their
    // characters, for example through std::string_view; "==" on two pointers compares addresses.
    static constexpr const char* CancellableId_NormalAttack = "NormalAttack";
    // The layer names contain a space, which belongs to the name.
    static constexpr const char* AnimatorLayerName_Key = "Key Layer";
    static constexpr const char* AnimatorColorName_Key = "Color Layer";
    static constexpr const char* AnimatorSizeLayerName_Key = "Size Layer";
    static constexpr const char* AnimatorEventKey_StartCameraEvent = "StartCameraEvent";
    static constexpr const char* AnimatorEventKey_EndCameraEvent = "EndCameraEvent";
    static constexpr const char* AnimatorEventKey_VisibleSpawn = "VisibleSpawn";
    static constexpr const char* AnimatorEventKey_WallEvent = "WallEvent";
    static constexpr int AnimatorPriority_Event = 10;
    // The special events' words are short and separate: "Effect", "Name", "Arg" and
    // "FieldElement". Code that writes such an event and code that reads it must agree on them
    // letter for letter.
    static constexpr const char* AnimatorEventKey_Special_Effect = "Effect";
    static constexpr const char* AnimatorEventKey_Special_Effect_Name = "Name";
    static constexpr const char* AnimatorEventKey_Special_Effect_Argument = "Arg";
    static constexpr const char* AnimatorEventKey_Special_Effect_Argument_FieldElement = "FieldElement";
    // A single char, unlike the strings around it, so it compares directly with one character of a
    // text.
    static constexpr char AnimatorEventKey_SpecialHeader = '@';
    // Holds two characters, a space and a bar, and either one separates. Use it as a set, as
    // find_first_of does; a search for the whole string would stop only where a bar follows a
    // space.
    static constexpr const char* AnimatorEventKey_SpecialSeparator = " |";  // any of them
};

}  // namespace game
