#pragma once

#include <any>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game {

ENUM(SceneStatus, Initialize = 0, Run = 1, Pause = 2, PauseAll = 3, End = 4);
ENUM(EndStatus, None = 0, Exit = 1, RemoveParent = 2, Destroy = 3);
ENUM(SceneIgnorePauseType, None = 0, IgnorePauseAll = 1, IgnoreAll = 2);
ENUM(DestroySceneType, Normal = 0, Destroyed = 1);

enum class UpdateSceneFlag { None = 0, PauseAllCall = 1 };

// How a scene behaves.
enum class SceneFlag {
    ForceUpdateSubScene = 1,  // sub-scenes are updated even while this scene isn't running
    TakeOverCurrentTransition =
        2,  // the current transition came from another scene and ends with this one's start
};

// From _NoticeSubScene on they are passed on to the sub-scenes.
enum class SceneNotificationType {
    PrePause = 0,
    PostPause = 1,
    PreResume = 2,
    PostResume = 3,
    _NoticeSubScene = 4,
    PrePauseAll = 4,
    PostPauseAll = 5,
    PreResumeAll = 6,
    PostResumeAll = 7,
    UpdateGameSpeed = 8,
    Custom = 9,
};

// How a scene is entered; flags combine with "|".
enum class EntrySceneFlag {
    _Default = 0,
    IgnoreLoadScene = 1,     // its engine scene is not loaded
    KeepActiveScene = 2,     // the engine scene that was active before stays the active one
    TakeOverTransition = 4,  // takes its parent's current transition
    AutoEndTransition = 8,   // ends the transition that it took over when it has started
};
constexpr EntrySceneFlag operator|(EntrySceneFlag a, EntrySceneFlag b) {
    return static_cast<EntrySceneFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool HasFlag(EntrySceneFlag flags, EntrySceneFlag flag) {
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

// What is handed to a scene: an object (as Ptr or shared_ptr) or a plain value.
using SceneArgument = std::any;
using SceneArguments = std::vector<SceneArgument>;

struct EntrySceneParam {
    EntrySceneFlag Flags = EntrySceneFlag::_Default;
    SceneArguments Arguments;
};

struct EntrySubSceneParam : EntrySceneParam {
    SceneArgument EntryParam;

    EntrySubSceneParam() = default;
    EntrySubSceneParam(EntrySceneFlag flags, SceneArgument entryParam = {}, SceneArguments arguments = {})
        : EntrySceneParam{flags, std::move(arguments)}, EntryParam(std::move(entryParam)) {}
};

}  // namespace game
