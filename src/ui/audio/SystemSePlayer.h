#pragma once

#include <memory>
#include <string>

#include "framework/core/ServiceLocator.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace game::ui {

// Sounds of the screens, by their number in the cue list. The rest of them is asked for by name.
ENUM(SystemSeCue, tap_flag, open_survey, start_survey, select_chara, put_chara, sys_tab, sys_pop_open,
     sys_pop_close, sys_focus, sys_swipe, training_reinforcement, training_exp, training_levelup,
     drag_chara = 14, remove_chara, team_select, team_land, team_elase, training_start = 21, put_vignette,
     sys_tap_01, sys_cnacel, login_stamp, present, mission_open, mission_tab, gacha_put_chara, gacha_tab,
     gacha_pickup, gacha_wave_loop, gacha_confirm, gacha_door_r = 35, gacha_door_sr, gacha_door_uc,
     gacha_result_icon, ing_skill_activation = 40, ing_skill_cancel, ing_start_landing = 43, ing_coin_get,
     ing_cube_drop, ing_object_break_01 = 50, whiteout = 58, titlecomfirm = 60, friendrank_rankup,
     sys_paper_02, result_details = 66, result_select = 72, result_stamp, result_transition_01,
     shop_kessai = 76, tutorial_wave = 80, event_swipe = 83, event_coliseum_stamp, event_rankgauge,
     event_rankup, event_rankdown, result_get, event_suppression_tap, ing_skill_efct_shortrangeslash_2 = 122,
     ing_skill_just = 194, ing_en_boss_down = 201, ing_en_boss_extinction, collection_display = 204,
     collection_tab, collection_fireworks_lp, collection_flash, result_discovery = 210,
     result_item_open = 212, world_survey_release_02 = 215, gacha_discovery, collection_rankup_stamp,
     event_classup, world_obj_react = 224);

// The sound loops when both are set.
struct SystemSePlayOption {
    bool OverrideLoopSetting = false;
    bool OverrideLoop = false;
};

// One sound that was asked for. Letting it go changes nothing; Dispose cuts it short.
struct IPlaybackSeHandler : Implements<IDisposable> {
    virtual float Length() const { return 0; }  // of one round, in seconds
    virtual void LoopReplay() = 0;              // begins the next round once the last one has ended
    virtual void EndLoop() = 0;                 // this round still plays to its end
};
using PlaybackSeHandlerRef = std::shared_ptr<IPlaybackSeHandler>;

class EmptyPlaybackSeHandler final : public IPlaybackSeHandler {
public:
    static const PlaybackSeHandlerRef& Shared();
    void LoopReplay() override {}
    void EndLoop() override {}
    void Dispose() override {}
};

// Plays the short sounds of buttons, tabs and windows. Whoever does also binds itself to the service slot.
struct ISystemSePlayer {
    virtual ~ISystemSePlayer() = default;
    // Never fails, and always gives a handler.
    virtual Task<PlaybackSeHandlerRef> PlaySe(std::string cueName, SystemSePlayOption option = {}) = 0;
    Task<PlaybackSeHandlerRef> PlaySe(SystemSeCue cue, SystemSePlayOption option = {}) {
        return PlaySe(std::string(EnumText(cue)), option);
    }
    virtual void SetSeVolume(float volume) = 0;
    virtual void StopSe() = 0;
};

// For widgets that no container fills.
inline void PlaySystemSe(std::string cueName) {
    if (const auto player = ServiceLocator<ISystemSePlayer>::Instance())
        player->PlaySe(std::move(cueName)).Forget();
}

}  // namespace game::ui
