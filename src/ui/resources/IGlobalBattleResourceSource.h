/*
 * Lets battle screens fetch their layout objects through one abstract interface, without knowing
 * who holds them.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace platform {
// A declaration is enough for the return types below; code that uses the objects needs the full
// type.
class SceneObject;
}

namespace game::ui {

// The layouts of every battle and its result, loaded with the global resource source.
struct IGlobalBattleResourceSource {
    virtual ~IGlobalBattleResourceSource() = default;
    // The getters take no token and return no task, so a caller cannot wait here for a load. A Ptr
    // can be empty, and nothing in the signatures rules that out.
    virtual Ptr<SceneObject> GetUIBattleUILayoutBattle() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutTeamStatus() const = 0;
    virtual Ptr<SceneObject> GetUIBattleAnnounceUILayoutAnnounceStart() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutDamageNumParent() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutDamageNum() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutVarCriticalNum() const = 0;
    virtual Ptr<SceneObject> GetUIBattleAnnounceUILayoutCutIn() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutRaid() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutFriendBattle() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutGameStartAnimation() const = 0;  // of player against player
    virtual Ptr<SceneObject> GetUIResultUILayoutResult() const = 0;
    virtual Ptr<SceneObject> GetUIBattleUILayoutInGameCloud() const = 0;
};

}  // namespace game::ui
