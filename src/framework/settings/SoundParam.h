#pragma once

// Cues of music, jingles and sounds.
namespace game {

struct SoundParam {
    static constexpr const char* Group_BGM = "BGM";
    static constexpr const char* Group_Jingle = "Jingle";
    static constexpr const char* Group_SE = "SE";
    static constexpr const char* BGM_Title = "ZL_BGM_Title";
    static constexpr const char* BGM_Formation = "ZL_BGM_BASE";
    static constexpr const char* BGM_InGame_Normal = "ZL_BGM_Waterside_1";
    static constexpr const char* BGM_InGame_Boss = "ZL_BGM_Boss_Stage";
    static constexpr const char* Jingle_InGame_GameClear = "ZL_JGL_GameClear";
    static constexpr const char* Jingle_InGame_GameOver = "ZL_JGL_GameOver";
    static constexpr const char* SE_Title_Start = "ZL_SE_GAME_START";
    static constexpr const char* SE_Touch = "ZL_SE_SYS_TOUCH_1";
    static constexpr const char* SE_Decide = "ZL_SE_SYS_DECIDE";
    static constexpr const char* SE_Cancel = "ZL_SE_SYS_CANCEL";
    static constexpr const char* SE_PutMoveFlag = "ZL_SE_BATTLE_PMAT";
    static constexpr const char* SE_GetCoin = "SE_coin04";
    static constexpr const char* SE_Damage = "ZL_SE_Status_Damege_02_add";
    static constexpr const char* SE_Enemy_Dead = "ZL_SE_SPARRING_HITs_b";
    static constexpr const char* SE_Boss_Dead = "ZL_SE_BATTLE_ROCK_L_03";
    static constexpr const char* SE_Player_Dead = "ZL_SE_BATTLE_DEAD";
    static constexpr const char* SE_Skill_Explosion = "ZL_se_xy_w004_32";
    static constexpr const char* SE_Diorama_SetAnchor = "ZL_SE_WORLD_SELECT_SLOT";
    static constexpr const char* SE_Diorama_Show = "ZL_SE_BATTLE_ROCK_L_sub_02";
    static constexpr float BGMFadeOut_Default = 1;
    static constexpr float BGMFadeIn_Default = 1;
    static constexpr float BGMFadeOut_Quickly = 0.5f;
    static constexpr float BGMFadeIn_Quickly = 0.5f;
    static constexpr float VOICEVolume_Default = 1;
    static constexpr float BGMVolume_Default = 0.5f;
    static constexpr float SEVolume_Default = 0.5f;

    static constexpr const char* BGMList[] = {BGM_Formation, BGM_InGame_Normal, BGM_InGame_Boss};
    static constexpr const char* BuiltInBGMList[] = {BGM_Title};
    static constexpr const char* JingleList[] = {Jingle_InGame_GameClear, Jingle_InGame_GameOver};
    static constexpr const char* SEList[] = {SE_PutMoveFlag,     SE_GetCoin,           SE_Damage,
                                             SE_Enemy_Dead,      SE_Boss_Dead,         SE_Player_Dead,
                                             SE_Skill_Explosion, SE_Diorama_SetAnchor, SE_Diorama_Show};
    static constexpr const char* BuiltInSEList[] = {SE_Title_Start, SE_Touch, SE_Decide, SE_Cancel};
};

}  // namespace game
