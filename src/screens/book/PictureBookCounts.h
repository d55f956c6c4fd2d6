#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class SceneObject;
}  // namespace platform

// Small numbers of the picture book, wherever they stand.
namespace game::screens {

class UIPictureBookStarCount final : public Component {
public:
    void Setup(int starCount);

private:
    Serialized<Label> _startText{"startText"};
};

// A rank, and the stars on the way to the next one.
class UIPictureBookRankCount final : public Component {
public:
    void Setup(int rank, int progressCount);

private:
    Serialized<Label> _rankText{"rankText"};
    Serialized<std::vector<SceneObject>> _progressStars{"progressStars"};
};

// "3/12", marked when there are all.
class UIPictureBookVignetteCount final : public Component {
public:
    void Setup(int currentCount, int maxCount);

private:
    Serialized<SceneObject> _completeIcon{"completeIcon"}, _incompleteIcon{"incompleteIcon"};
    Serialized<Label> _countText{"countText"};
};

}  // namespace game::screens
