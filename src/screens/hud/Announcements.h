#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/physics/RigidBody.h"
#include "platform/template/Serialized.h"
#include "screens/hud/IBattleStoryPlayer.h"

namespace platform {
class Animator;
class Image;
class Label;
class RawImage;
class Sprite;
class Texture;
class Timeline;
}  // namespace platform
namespace game::ui {
struct IGlobalBattleResourceSource;
}

// What a battle shows for a moment.
namespace game::screens {

// The name of the place where it is fought.
class UILayoutAnnounceStart final : public CancellationComponent {
public:
    static Ptr<UILayoutAnnounceStart> Create(
        const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    void Set(const std::string& text);
    void Show();

private:
    Task<> HideAtEnd();

    Serialized<Label> _text{"text"};
    Serialized<Animator> _animator{"animator"};  // begins by itself when it is shown
};

// The picture of a special skill, on the side of whoever uses it.
class UILayoutCutIn final : public CancellationComponent {
public:
    static Ptr<UILayoutCutIn> Create(const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    void Show(Ptr<Texture> targetTexture, bool flip);  // flipped for the opponent
    void Hide() { GetSceneObject()->SetActive(false); }
    Task<> ChangeLayoutPlayer();
    Task<> ChangeLayoutOpponent();

private:
    Serialized<Animator> _animator{"animator", Optional};
    Serialized<RawImage> _rawImageCutIn{"rawImageCutIn"};
    Serialized<Timeline> _layoutPlayerTimeline{"layoutPlayerTimeline"};
    Serialized<Timeline> _layoutOpponentTimeline{"layoutOpponentTimeline"};
};

// Counts what the party picked up, the last three one by one.
class UIPartsAcquiredItem final : public CancellationComponent {
public:
    void SetIcon(Ref<Sprite> icon);
    void UpdateItemNum(int count);

private:
    static constexpr int NumDeff = 3;

    Task<> CountUp(CancellationToken token);
    void Write(int count);

    Serialized<Animator> _animator{"animator"};
    Serialized<Label> _itemNumText{"itemNumText"};
    Serialized<Image> _itemIcon{"itemIcon", Optional};
    int _currentNum = 0;
    int _targetNum = -1;
    AsyncFlow::CancellableTaskTokenSource _countCanceller;
};

class BattleStoryPlayer final : public Object, public Implements<IBattleStoryPlayer> {
public:
    BattleStoryPlayer(Ptr<IWorldStoryPlayer> worldStoryPlayer, Ptr<IBattleStoryDelegate> battleStoryDelegate)
        : _worldStoryPlayer(std::move(worldStoryPlayer)),
          _battleStoryDelegate(std::move(battleStoryDelegate)) {}

    Task<> PlayAsync(std::string scenarioId, StoryVariables variables, StoryInterruption interruptFunc,
                     bool isOverlay, CancellationToken cancellationToken) override;

private:
    Ptr<IWorldStoryPlayer> _worldStoryPlayer;
    Ptr<IBattleStoryDelegate> _battleStoryDelegate;
};

// Lies around the goal of the first dungeon and tells when the captain comes near.
class TutorialIntroductionBGMRegulator final : public CancellationComponent, public IContactListener {
public:
    static constexpr const char* TutorialCaptainObjName = "Chr_t00_PirateCaptain";

    void OnTriggerEntered(const Ptr<Collider>& other) override { Tell(other, true); }
    void OnTriggerLeft(const Ptr<Collider>& other) override { Tell(other, false); }

private:
    static void Tell(const Ptr<Collider>& other, bool isEnter);
};

}  // namespace game::screens
