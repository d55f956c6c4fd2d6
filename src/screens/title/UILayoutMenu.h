/*
 * Gathers the widgets and animations of the title screen behind one component. An owner gets it
 * from Create, assigns the four callbacks and then steers it through the setters, which write
 * texts, gauges and visibility into the bound widgets. The Play methods hand one of the stored
 * timelines to the shared PlayTimeline and give its task back, so a caller can await an animation
 * or let it run beside other work.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace game::screens {

class CollaborationTitleController;
class TitleImageController;

// All that is seen and touched on the title. It decides nothing: its owner sets what happens.
class UILayoutMenu final : public CancellationComponent {
public:
    // With the theme's picture and copyright, and without the logo when the theme has none.
    static Task<Ptr<UILayoutMenu>> Create(Ptr<SceneObject> parent,
                                          Ptr<CollaborationTitleController> collaborationController);
    void Setup();
    Task<> LoadAndSetupCollaborationAssets(Ptr<CollaborationTitleController> collaborationController);
    void RemoveLogoElement();

    // These are empty until the owner assigns them, and calling an empty std::function throws
    // std::bad_function_call. Assign them before input can arrive, or test them before the call.
    std::function<void()> OnOutGame;  // the tap that begins the game
    std::function<void()> OnOpenInformation;
    std::function<void()> OnOpenMenu;
    std::function<void()> OnBackKey;

    // The setters can be const because they change the widgets behind the handles and not the
    // handles themselves.
    void SetPlayerCode(std::string_view text) const;
    void SetApplicationVersion(std::string_view text) const;
    void SetAssetVersion(std::string_view text) const;
    void SetMasterDataVersion(std::string_view text) const;
    void SetInformationButtonVisible(bool visible) const;
    void SetMenuButtonVisible(bool visible) const;
    void SetInfoBadge(bool visible) const;

    void SetSequenceText(std::string_view text) const;
    void SetSequenceRate(float rate) const;      // of the whole start-up, 0 to 1
    void SetSequencePartRate(float rate) const;  // of its current phase

    void ShowTitle() const;
    Task<> PlayDisappearTimeline() { return PlayTimeline(_disappearTimeline); }
    Task<> PlayHideUITimeline() { return PlayTimeline(_hideUITimeline); }
    Task<> PlayToTutorialTimeline() { return PlayTimeline(_toTutorialTmeline); }

private:
    void SetUpBackKey();
    void Tap();
    Task<> PlayTimeline(Ptr<Timeline> timeline);

    // Each string is the field's name without the underscore, odd spellings included, so change
    // one only together with the layout data that uses it. Fields marked Optional may be unbound
    // and need a check before use.
    Serialized<Button> _tapButton{"tapButton", Optional};
    Serialized<Button> _infoButton{"infoButton", Optional};
    Serialized<Button> _menuButton{"menuButton", Optional};
    Serialized<Label> _playerCode{"playerCode"}, _applicationVersion{"applicationVersion"};
    Serialized<Label> _assetVersion{"assetVersion"}, _masterDataVersion{"masterDataVersion"};
    Serialized<Image> _sequenceGaugeForeGround{"sequenceGaugeForeGround"};
    Serialized<Image> _sequencePartGaugeForeGround{"sequencePartGaugeForeGround"};
    Serialized<Label> _downloadSequenceText{"downloadSequenceText"};
    Serialized<SceneObject> _tapStartArea{"tapStartArea"};
    Serialized<SceneObject> _downloadSequneceArea{"downloadSequneceArea"};
    Serialized<SceneObject> _infoBadge{"infoBadge", Optional};
    Serialized<SceneObject> _copyrightContainer{"copyrightContainer", Optional};
    Serialized<Timeline> _showTimeline{"showTimeline"}, _disappearTimeline{"disappearTimeline"};
    Serialized<Timeline> _hideUITimeline{"hideUITimeline"}, _toTutorialTmeline{"toTutorialTmeline"};
    Serialized<SceneObject> _logoElement{"logoElement", Optional};
    Serialized<TitleImageController> _titleImageController{"titleImageController", Optional};
    Ptr<Animator> _animator;
    // Unlike the fields above, this one has no key: it is filled at run time.
    Ptr<SceneObject> _loadedCopyright;
};

}  // namespace game::screens
