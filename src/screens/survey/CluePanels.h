#pragma once

#include "assets/loader/ResourceContent.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/animation/Callable.h"
#include "platform/math/Color.h"
#include "platform/template/Serialized.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
class RawImage;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsIcon;
}  // namespace game::ui

// Clues on the plan of a survey and on its result.
namespace game::screens {

enum class UIPartsClueAppearEffectType { ShowResultStampEffect1, ShowResultStampEffect2 };

// A card: where the clue leads, or what waits there.
class UIPartsClue final : public CancellationComponent {
public:
    void Setup(const ClueIconViewModel& clue);  // all but the selection

    bool IsSelected() const { return _isSelected; }
    void PlaySelect();
    void PlayUnSelect();
    void SetSelected(bool isSelected) { isSelected ? PlaySelect() : PlayUnSelect(); }
    void PlayAppear();

    void AddChildEffect(const Ptr<SceneObject>& effect);  // goes with the clue that the card shows
    void ClearChildEffects();

    std::function<void()> OnClick;
    std::function<void(UIPartsClueAppearEffectType)> OnCallEffect;  // at two moments while the card appears

protected:
    void OnDestroyed() override;

private:
    void ShowPicture(const ClueIconViewModel& clue);
    void ShowPhoto(const ClueIconViewModel& clue, bool isLarge);
    Task<> LoadIcon(std::string path);
    Task<> LoadTypeIcon(std::string path, bool isUnexploredLand);
    void CallEffect(UIPartsClueAppearEffectType type);

    Serialized<Image> _icon{"icon", Optional};
    Serialized<RawImage> _cluePhoto{"cluePhoto"}, _photo{"photo", Optional};
    Serialized<Color> _defaultColor{"defaultColor", Color::White};
    Serialized<Color> _grayOutColor{"grayOutColor", Color{0.75f, 0.75f, 0.75f, 1}};
    Serialized<Image> _typeIcon{"typeIcon"}, _typeIconCloud{"typeIconCloud"};
    Serialized<SceneObject> _clueSelectLine{"clueSelectLine"}, _clueBG{"clueBG"};
    Serialized<SceneObject> _rewardSelectLine{"rewardSelectLine", Optional}, _rewardBG{"rewardBG", Optional};
    Serialized<SceneObject> _rewardBGLight{"rewardBGLight", Optional};
    Serialized<Timeline> _appear{"appear"}, _select{"select"}, _unSelect{"unSelect"};
    Serialized<ui::UIButton> _uiButton{"uiButton"};
    Callable _effect1{"OnAppearClueEffectTiming1",
                      [this] { CallEffect(UIPartsClueAppearEffectType::ShowResultStampEffect1); }};
    Callable _effect2{"OnAppearClueEffectTiming2",
                      [this] { CallEffect(UIPartsClueAppearEffectType::ShowResultStampEffect2); }};

    ui::PictureSlot _iconPicture, _typeIconPicture;
    std::vector<Ptr<SceneObject>> _childEffects;
    bool _isSelected = false;
};

// What is written beside a clue. A member of the component that has the labels.
class ClueText {
public:
    void Show(const ClueIconViewModel& clue, CancellationToken token);
    void ReleaseQualityIcons() { _sprites->clear(); }

private:
    using Sprites = std::map<std::string, assets::ResourceContentRef<Sprite>>;  // by their path

    static Task<> ShowQuality(std::vector<Ptr<Image>> marks, Color color, std::string path,
                              std::shared_ptr<Sprites> sprites, CancellationToken token);

    Serialized<Label> _clueDescription{"clueDescription"}, _clueSubTitle{"clueSubTitle"};
    Serialized<std::vector<Image>> _clueRankItemIcons{"clueRankItemIcons"};  // marks that show an item
    Serialized<Color> _defaultClueRankColor{"defaultClueRankColor", Color::White};
    Serialized<Color> _grayOutClueRankColor{"grayOutClueRankColor", Color{0.75f, 0.75f, 0.75f, 1}};
    std::shared_ptr<Sprites> _sprites = std::make_shared<Sprites>();
    AsyncFlow::CancellableTaskTokenSource _latest;
};

class UIPartsSelectClueContents final : public CancellationComponent {
public:
    void SetViewModel(const ClueIconViewModel& clue) { _text.Show(clue, GetCancellationToken()); }

private:
    ClueText _text;
};

// A card with its text, as the plan lists them.
class UIPartsClueSurvey final : public CancellationComponent {
public:
    void Setup(const ClueIconViewModel& clue);
    Ptr<UIPartsClue> Card() const { return _partsClue; }

private:
    Serialized<UIPartsClue> _partsClue{"partsClue"};
    Serialized<UIPartsSelectClueContents> _partsSelectClueContents{"partsSelectClueContents"};
};

// Small pictures of the clues that were followed before.
class UILayoutPastClueIconSet final : public CancellationComponent {
public:
    void SettingPastClueList(std::vector<RewardQuestPastClueIconViewModel> pastClues);
    void ExecuteLoadingIconQueue();  // takes the pictures of the map that are still missing

private:
    Serialized<std::vector<ui::UIPartsIcon>> _icons{"icons"};
    std::vector<std::function<void()>> _loadingIconQueue;
};

}  // namespace game::screens
