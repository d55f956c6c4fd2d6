/*
 * Fills the large picture of a status window, either with the card of a super-rare character or
 * with a rendered model before a background of its element. The card loads three sprites together,
 * stays hidden meanwhile and puts them on a material of its own, which SetUp has to make first.
 * The other picture loads one background, then chooses flare, model point and back handling from
 * what is shown. Both rest on a base class with the drag button, the flares and the discovery
 * animation, and both end their work when destroyed. Two free functions at the end serve windows
 * whose picture grows or hides the close button.
 */
#include "ui/widgets/StatusPictures.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Material.h"
#include "platform/draw/Texture.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Rectangle.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

static const Template<UIPartsSRSet> s_srSet{"Prefabs/UI/Common/UI_Parts_SRSet"};
static const Template<UIPartsUsuallySet> s_usuallySet{"Prefabs/UI/Common/UI_Parts_UsuallySet"};

// An empty part is passed over, so optional parts need no check by the caller.
static void SetShown(const Ptr<Component>& part, bool isShown) {
    if (part) part->GetSceneObject()->SetActive(isShown);
}

// Both

Ref<Material> MakeCardMaterial(const Ptr<Image>& picture) {
    // Copies the material the picture has, else the frame material of the UI manager, and makes a
    // new one only if there is neither. Changing the shared one directly would alter every picture
    // that uses it. A second call copies the copy, with whatever was set on it.
    const auto own = picture->GetMaterial(),
               shared = own ? own : GameUIManager::GetInstance()->GetSrFrameMaterial();
    auto material = shared ? shared->Copy() : New<Material>("Card");
    picture->SetMaterial(material);
    return material;
}

void LetShine(Material& card, const Ptr<Texture>& mask) {
    constexpr double c_ahead = 1.5;  // seconds, so that nobody waits for the light
    card.SetTexture("_MaskMap", mask);
    // The start is put into the past: at 20 seconds since the start it becomes 18.5, and in the
    // first 1.5 seconds it is negative.
    card.SetFloat("_SheenStart", float(Time::SinceStart() - c_ahead));
}

bool StatusPicture::IsTouch() const { return _dragButton && _dragButton->IsTouch(); }
// Needs the drag button, which IsTouch checks and this doesn't.
Vector2 StatusPicture::CurrentInputVelocity() const { return _dragButton->CurrentInputVelocity(); }

Task<> StatusPicture::PlayDiscovery(CancellationToken token) {
    co_await GetAppTask().DelaySecond(_discoveryDelayPlayTime, TimeMode::GameTime, token);
    if (_discovery) _discovery->Play(AnimationParam::AnimatorHash_Out, 0, 0);
}

void StatusPicture::ShowFlare(EnumElementType element) {
    // Flares begin at element value 1, so value 2 lights the flare at index 1 and hides the rest.
    // A value without a flare hides them all.
    for (int i = 0; i < static_cast<int>(_flares.size()); ++i)
        SetShown(_flares[i], static_cast<int>(element) == i + 1);
}

// Super-rare

void UIPartsSRSet::SetUp() {
    // Comes before any change of image or reflection, as both write to this material.
    _SRImageMaterial = MakeCardMaterial(_SRImage);
    GameUIManager::GetInstance()->SetButtonEvent(DragButton(), {this, [this] {
                                                                    if (OnClickImage) OnClickImage();
                                                                }});
}

Task<> UIPartsSRSet::ChangeSRImage(std::string modelName) {
    // The name is captured by copy, since the task can outlive this call. The load runs under
    // _loading, through which OnDestroyed cancels it, and under the component's own token.
    return AsyncFlow::CancellableTask(
        _loading, [this, modelName](CancellationToken token) { return LoadCard(modelName, token); },
        GetCancellationToken());
}

Task<> UIPartsSRSet::LoadCard(std::string modelName, CancellationToken token) {
    SetShown(_SRBG, false);
    _SRImage->SetEnabled(false);
    const auto load = [&](const char* part) {
        return assets::ResourceLoader::GetAsset<Sprite>(
            UIResources::IconHelper::GetStatusDetailBGPath(modelName + part), token);
    };
    // The order here is that of _SRTextureRCs: background, base map, mask map. For a model name
    // "x" the three names end in "x_BG", "x_BM" and "x_MM".
    const auto loaded = co_await wait::All(std::vector{load("_BG"), load("_BM"), load("_MM")});
    // Checked before anything is stored, so a cancelled load can't put its sprites over those of a
    // newer one.
    token.ThrowIfCancellationRequested();
    // What is missing leaves the picture before, which therefore stays loaded.
    for (size_t i = 0; i < loaded.size(); ++i) {
        if (loaded[i]) _SRTextureRCs[i] = loaded[i];
    }
    const auto sprite = [&](int i) {
        return _SRTextureRCs[i] ? _SRTextureRCs[i]->GetOriginal(assets::HolderCollectionType::NoCollection)
                                : nullptr;
    };
    if (const auto background = sprite(0)) _SRBG->SetSprite(Ref<Sprite>::Share(background));
    if (const auto baseMap = sprite(1)) {
        _SRImage->SetSprite(Ref<Sprite>::Share(baseMap));
        _SRImageMaterial->SetTexture("_BaseMap", baseMap->GetTexture());
    }
    // A mask kept from an earlier load counts too, so the light starts anew even if this model
    // brought none.
    if (const auto maskMap = sprite(2)) LetShine(*_SRImageMaterial, maskMap->GetTexture());
    _SRImage->SetEnabled(true);
    SetShown(_SRBG, true);
}

void UIPartsSRSet::ChangeSRImageMterialParams(float reflectionIntensity) {
    // Values outside 0 to 1 are cut off: 1.4 becomes 1 and -0.2 becomes 0.
    _SRImageMaterial->SetFloat("_MaskReflectionIntensity", Maths::Clamp01(reflectionIntensity));
}

void UIPartsSRSet::OnDestroyed() {
    StatusPicture::OnDestroyed();
    _loading.Cancel();
}

// Others

Task<> UIPartsUsuallySet::SetUp(bool isSpecial, EnumElementType element, int rank, bool isOrnament,
                                std::function<void()> onBack) {
    _onBack = std::move(onBack);
    SetShown(_usuallyFrame, false);
    SetShown(_usuallyBG, false);
    SetShown(_usuallyFrameSR, false);
    const auto address = UIResources::IconHelper::GetStatusDetailBGPath(
        UIResources::GetElementResName("Status_CommonBG_{0}_00", element));
    // The background appears only if its load reports success. Flare, model points and the back
    // handling wait for this load as well, and keep their former state until then.
    SetShown(_usuallyBG, co_await _background.Load(_usuallyBG, address, GetCancellationToken()));
    // Rank 4 and above light the flare of their element; rank 3, or an ornament of any rank,
    // passes Unknown and gets none.
    ShowFlare(!isOrnament && rank >= 4 ? element : EnumElementType::Unknown);
    // At most one of the two points is shown, and in the special style neither.
    SetShown(_usuallyCharacterPoint, !isSpecial && !isOrnament);
    SetShown(_usuallyOrnamentPoint, !isSpecial && isOrnament);
    BindBack(isSpecial);
}

void UIPartsUsuallySet::BindBack(bool isBound) {
    const auto manager = GameUIManager::GetInstance(false);
    // The old event is taken out before a new one is bound, so repeated SetUp calls don't pile up
    // handlers. The manager may already be gone on removal, but binding needs it.
    const auto before = std::exchange(_usuallyButtonEvent, nullptr);
    if (before && manager) manager->RemoveButtonEventWithCancel(before, ButtonEventKeyName);
    if (!isBound) return;
    _usuallyButtonEvent = manager->SetButtonEventWithCancel(DragButton(),
                                                            {this,
                                                             [this] {
                                                                 if (_onBack) _onBack();
                                                             }},
                                                            ButtonEventKeyName);
}

void UIPartsUsuallySet::SetupRT(const Ptr<Texture>& renderTexture) {
    // Both points get the texture, hidden or not, so it doesn't matter whether SetUp has chosen
    // one yet.
    for (const Ptr<RawImage>& point :
         {Ptr<RawImage>(_usuallyCharacterPoint), Ptr<RawImage>(_usuallyOrnamentPoint)}) {
        if (point) point->SetTexture(renderTexture);
    }
}

void UIPartsUsuallySet::Clear() {
    _background.Clear(_usuallyBG);
    BindBack(false);  // a hidden picture would keep the back key from the screen below
}
void UIPartsUsuallySet::OnDestroyed() {
    StatusPicture::OnDestroyed();
    Dispose();
}

Task<> ResizePicture(Ptr<Rectangle> view, Ptr<Rectangle> frame, float height, CancellationToken token) {
    constexpr float c_seconds = 0.2f;
    // The margin between frame and view is measured once and kept. With a view of 300, a frame of
    // 340 and a target of 500, half the time gives 400 and 440, and the end 500 and 540.
    const float before = view->Height(), edges = frame->Height() - before;
    for (float share = 0; share < 1;) {
        co_await wait::Yield(LoopTiming::Update, token);
        // The cap at 1 makes the last step land exactly on the target, however long the frame
        // took.
        share = std::min(share + TimeEx::GameDeltaTime() / c_seconds, 1.0f);
        view->SetHeight(before + (height - before) * share);
        frame->SetHeight(view->Height() + edges);
    }
}
void ShowCloseButton(const Ptr<UIButton>& button, bool isShown) {
    const auto group = button->GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    // Without this the invisible button would still catch touches meant for the picture under it.
    group->SetAlpha(isShown ? 1 : 0);
    group->SetBlocksTouches(isShown);
}

}  // namespace game::ui
