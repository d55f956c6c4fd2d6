#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Fields.h"
#include "script/story/StoryCommand.h"

// What stories do with the world around them. Each command does nothing in a scene that lacks what it needs.
namespace game::world {

using script::StoryContext;

// The story waits for the command's action. An action that fails is reported, and the story goes on.
class SceneCommand : public Object, public Implements<script::ICommand> {
public:
    Task<bool> Execute(Ptr<script::CallStack> callStack, Ptr<StoryContext> context,
                       script::StoryRunnerMode mode) override;

protected:
    virtual Task<> Act(Ptr<StoryContext> context) = 0;
    virtual bool IsAwaited() const { return true; }
};
// It only waits when the line says so.
class AsyncSceneCommand : public SceneCommand, public script::IAsyncCommand {
protected:
    bool IsAwaited() const override { return !ProceedInSameFrame; }
};

// Actors

struct World_Actor_AppearCommand final : SceneCommand {
    std::string id, nid, address;  // beside whom, the new actor's id, and its asset
    float x = 0, y = 0, z = 0;
    FIELDS(World_Actor_AppearCommand, id, nid, address, x, y, z)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_DisappearCommand final : SceneCommand {
    std::string id;
    FIELDS(World_Actor_DisappearCommand, id)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_VisibleCommand final : SceneCommand {
    bool isVisible = true;
    std::string ids;  // separated by commas, blanks count
    FIELDS(World_Actor_VisibleCommand, isVisible, ids)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_MotionCommand final : AsyncSceneCommand {
    std::string id, anim;
    FIELDS(World_Actor_MotionCommand, id, anim)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Start_World_Actor_Motion_LoopCommand final : SceneCommand {
    std::string id, anim;
    FIELDS(Start_World_Actor_Motion_LoopCommand, id, anim)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct End_World_Actor_Motion_LoopCommand final : SceneCommand {
    std::string id;
    FIELDS(End_World_Actor_Motion_LoopCommand, id)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_RotationCommand final : AsyncSceneCommand {
    std::string id;
    int deg = 0;
    float speed = 10;
    FIELDS(World_Actor_RotationCommand, id, deg, speed)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_Look_AtCommand final : AsyncSceneCommand {
    std::string id, baseId;  // at whom
    float lookSpeed = 10;
    FIELDS(World_Actor_Look_AtCommand, id, baseId, lookSpeed)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_Look_At_CameraCommand final : AsyncSceneCommand {
    std::string id;
    float speed = 10;
    FIELDS(World_Actor_Look_At_CameraCommand, id, speed)
    Task<> Act(Ptr<StoryContext> context) override;
};
// Places count from the base actor. Without a speed the actor moves without turning first.
struct World_Actor_MoveCommand final : AsyncSceneCommand {
    std::string id, baseId;
    float startx = 0, startz = 0, endx = 1, endz = 1;
    float time = 2;
    float lookSpeed = 90;
    FIELDS(World_Actor_MoveCommand, id, baseId, startx, startz, endx, endz, time, lookSpeed)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Actor_Move_ToCommand final : AsyncSceneCommand {  // from where it stands
    std::string id, baseId;
    float endx = 1, endz = 1;
    float time = 2;
    float lookSpeed = 90;
    FIELDS(World_Actor_Move_ToCommand, id, baseId, endx, endz, time, lookSpeed)
    Task<> Act(Ptr<StoryContext> context) override;
};

// Camera and world

struct World_CameraCommand final : AsyncSceneCommand {
    std::string ids;  // separated by commas
    float fov = 20, time = 1;
    float x = 0, y = 0, z = 0;
    std::string ease = "EaseInOutQuad";
    FIELDS(World_CameraCommand, ids, fov, time, x, y, z, ease)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_Camera_To_DefaultCommand final : SceneCommand {
    std::string ease = "EaseInOutQuad";
    FIELDS(World_Camera_To_DefaultCommand, ease)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct World_VisibleCommand final : SceneCommand {
    bool isVisible = true;
    FIELDS(World_VisibleCommand, isVisible)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Global_Ui_ShowCommand final : SceneCommand {
    FIELDS(Global_Ui_ShowCommand)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Global_Ui_HideCommand final : SceneCommand {
    FIELDS(Global_Ui_HideCommand)
    Task<> Act(Ptr<StoryContext> context) override;
};

// Effects, pictures, and other screens

struct Play_EffectCommand final : SceneCommand {
    std::string id, path;
    FIELDS(Play_EffectCommand, id, path)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Play_Ui_EffectCommand final : AsyncSceneCommand {
    std::string path;
    float time = 1;
    FIELDS(Play_Ui_EffectCommand, path, time)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Start_Ui_Effect_LoopCommand final : AsyncSceneCommand {
    std::string path;
    FIELDS(Start_Ui_Effect_LoopCommand, path)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Stop_Ui_Effect_LoopCommand final : AsyncSceneCommand {
    std::string path;
    FIELDS(Stop_Ui_Effect_LoopCommand, path)
    Task<> Act(Ptr<StoryContext> context) override;
    bool IsAwaited() const override { return false; }
};
struct Start_Post_Effect_LoopCommand final : AsyncSceneCommand {
    std::string path;
    FIELDS(Start_Post_Effect_LoopCommand, path)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Stop_Post_Effect_LoopCommand final : SceneCommand {
    std::string path;
    FIELDS(Stop_Post_Effect_LoopCommand, path)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Image_LoadCommand final : SceneCommand {
    std::string id, src;
    FIELDS(Image_LoadCommand, id, src)
    Task<> Act(Ptr<StoryContext> context) override;
};
struct Interrupt_ActionCommand final : SceneCommand {
    FIELDS(Interrupt_ActionCommand)
    Task<> Act(Ptr<StoryContext> context) override;
};

}  // namespace game::world
