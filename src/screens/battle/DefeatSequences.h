#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::battle {
struct IInGameMediator;
}
namespace game::ui {
enum class GlobalUICategory;
class RZUIViewController;
class UILayoutCmnDialog;
struct ICommonConfirmDialogPlayer;
struct IGuideIconProvider;
struct ITapGuard;
struct ITopBGPresenter;
struct ITutorialButtonController;
}  // namespace game::ui

namespace game::screens {

class DefeatAttributeTipsViewController;
struct IBattleStoryPlayer;

// Advises the player after a defeat in a main dungeon.
struct IInGameResultMainDungeonDefeatSequence {
    using Parent = Ptr<ui::RZUIViewController>;
    using Category = std::optional<ui::GlobalUICategory>;

    virtual ~IInGameResultMainDungeonDefeatSequence() = default;
    // Where he goes.
    virtual Task<Category> DoSequence(Parent parent, CancellationToken cancellationToken) = 0;
};

// To train, or to choose others when the leader's element doesn't suit the dungeon.
class InGameResultMainDungeonDefeatSequence final
    : public Object,
      public Implements<IInGameResultMainDungeonDefeatSequence> {
public:
    Task<Category> DoSequence(Parent parent, CancellationToken cancellationToken) override;
    Task<Category> PlayTrainingYesNoConfirmDialog(Parent parent);
    Task<Category> PlayFormationYesNoConfirmDialog(Parent parent);

private:
    Inject<battle::IInGameMediator> _inGameMediator;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<IFactory<DefeatAttributeTipsViewController>> _defeatAttributeTips;
};

// Teaches the player to train: he can only agree.
class InGameResultMainDungeonDefeatSequence_FreeTutorial final
    : public Object,
      public Implements<IInGameResultMainDungeonDefeatSequence> {
public:
    Task<Category> DoSequence(Parent parent, CancellationToken cancellationToken) override;

private:
    Task<> CreateTapGuideOnConfirmDialog(Ptr<ui::UILayoutCmnDialog> dialog, CancellationToken token);

    Inject<IBattleStoryPlayer> _battleStoryPlayer;
    Inject<ui::ITopBGPresenter> _topBGPresenter;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<InGameResultMainDungeonDefeatSequence> _standardSequence;
};

// The first quest of all goes on without advice.
class InGameResultIntroductionDefeatSequence final
    : public Object,
      public Implements<IInGameResultMainDungeonDefeatSequence> {
public:
    Task<Category> DoSequence(Parent, CancellationToken) override;
};

}  // namespace game::screens
