/*
 * Shows who a character is: the sign of its rarity, rank, name, training labels, and a model view
 * that can be tapped. SetData fills the whole panel, while SetDetail changes only rarity, rank and
 * name; both end up in ShowDetail. The two pictures lie in slots of their own, and their images
 * stay inactive until the load has returned, so that an old picture is never seen beside new data.
 * Clear empties both slots, and destruction does the same through Dispose.
 */
#include "ui/widgets/UIPartsStatusCmn.h"

#include "data/view/UIUtility.h"
#include "framework/settings/UIResources.h"
#include "platform/draw/Texture.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIStatusRank.h"

namespace game::ui {

static const Template<UIPartsStatusCmn> s_statusCmn{"Prefabs/UI/Common/UI_Parts_StatusCmn"};

using Rarities = UIResources::Rarity;
using Icons = UIResources::IconHelper;

Task<> UIPartsStatusCmn::SetData(data::UIStatusModel param, bool showModel,
                                 std::function<void()> onClickModel, CancellationToken token) {
    const auto linked = LinkedToken(token);
    _modelPoint->GetSceneObject()->SetActive(showModel);
    _button->GetSceneObject()->SetActive(showModel);
    if (showModel) {
        const auto manager = GameUIManager::GetInstance();
        // The former registration goes first; otherwise a second SetData would leave the old
        // handler on the button beside the new one.
        if (_buttonEvent) manager->RemoveButtonEventWithCancel(_buttonEvent);
        _buttonEvent = manager->SetButtonEvent(_button, {this, [onClickModel] {
                                                             if (onClickModel) onClickModel();
                                                         }});
    }
    // Awaited last, so that SetData ends only when both pictures are done. The model is copied and
    // not moved, since the lines below still read it.
    const auto detail = ShowDetail(param, linked, nullptr);
    co_await ShowNameBase(param.Rarity, linked);
    _levelUpLabel->SetActive(param.MaterialType == data::EnumTrainingType::LevelUp);
    _rankUpLabel->SetActive(param.MaterialType == data::EnumTrainingType::RankUp);
    _differentColor->SetActive(param.IsDifferentColor);
    co_await detail;
}

// Rarities 0 and 1 both ask for the background of 0, while 3 asks for that of 3. If the load
// throws, the background stays hidden.
Task<> UIPartsStatusCmn::ShowNameBase(int rarity, CancellationToken token) {
    _nameBG->GetSceneObject()->SetActive(false);
    // Uncommon ones have that of common ones.
    const auto name = Rarities::GetResName(Rarities::NameBG_Format, rarity < 2 ? 0 : rarity);
    co_await _nameBase.Load(_nameBG, Icons::GetStatusDetailNameBGPath(name), token);
    _nameBG->GetSceneObject()->SetActive(true);
}

// Returns without waiting for the picture; a caller that needs to know when it is there passes an
// end.
void UIPartsStatusCmn::SetDetail(data::UIStatusModel param, CancellationToken token,
                                 std::function<void()> end) {
    AsyncFlow::Run(ShowDetail(std::move(param), std::move(token), std::move(end)));
}

// The rank tells whether there is anybody: below 1 the rank is set to 0, the sign of the rarity is
// hidden, and the name keeps its text.
Task<> UIPartsStatusCmn::ShowDetail(data::UIStatusModel param, CancellationToken token,
                                    std::function<void()> end) {
    const bool isThere = param.Rank >= 1;
    // Checked before anything changes, so that a cancelled call leaves the former details as they
    // were.
    if (isThere) token.ThrowIfCancellationRequested();
    if (_rank) _rank->Setup(isThere ? param.Rank : 0);
    if (isThere) data::UIUtility::SetText(_name, param.Name);
    if (_rarity) {
        _rarity->GetSceneObject()->SetActive(false);
        if (isThere) {
            co_await _icon.Load(
                _rarity,
                _useRarityLargeIcon
                    ? Icons::GetRarityLargeIconPath(Rarities::GetLargeIconResName(param.Rarity))
                    : Icons::GetRarityIconPath(Rarities::GetIconResName(param.Rarity)),
                LinkedToken(token));
        }
        _rarity->GetSceneObject()->SetActive(isThere);
    }
    // Also reached when there is no rarity image or nobody to show, but not when the load throws.
    if (end) end();
}

void UIPartsStatusCmn::SetRenderTexture(const Ptr<Texture>& renderTexture) {
    _modelPoint->SetTexture(renderTexture);
}
void UIPartsStatusCmn::ForceLayoutRebuild() {
    // Only the mark of the other colour calls for a rebuild, so SetData has to have switched it
    // before.
    if (_differentColor->IsActiveInHierarchy()) Layout::RebuildNow(*_nameLayoutRect);
}
bool UIPartsStatusCmn::IsTouchButton() const { return _button->IsTouch(); }
Vector2 UIPartsStatusCmn::ButtonInputVelocity() const { return _button->CurrentInputVelocity(); }

void UIPartsStatusCmn::Clear() {
    _icon.Clear(_rarity);
    _nameBase.Clear(_nameBG);
}
void UIPartsStatusCmn::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    Dispose();
}

}  // namespace game::ui
