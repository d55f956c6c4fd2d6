#include "ui/widgets/UIPartsOption.h"

#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"

namespace game::ui {

static const ComponentType<UIPictureBookOptionElement> s_pictureBookOptionElement;
static const Template<UIPartsOption> s_partsOption{"Prefabs/UI/Common/UI_Parts_Option"};

void UIPictureBookOptionElement::Active() {
    if (_inactive) _inactive->SetActive(false);
}
void UIPictureBookOptionElement::InActive() {
    if (_inactive) _inactive->SetActive(true);
}

Ptr<UIPictureBookOptionElement> UIPartsOption::ElementOf(int value) const {
    const bool isThere = value >= 1 && value <= static_cast<int>(_pictureBookOptionElements.size());
    return isThere ? _pictureBookOptionElements[value - 1] : nullptr;
}

Task<> UIPartsOption::InitCharacterOption(std::string characterIcon, std::vector<int> masterElements,
                                          Elements pictureElements, bool mstHasColor, bool userHasColor) {
    for (const int value : masterElements) {
        const auto element = ElementOf(value);
        if (!element) continue;
        element->GetSceneObject()->SetActive(true);
        element->InActive();
    }
    for (const auto& owned : pictureElements) {
        if (const auto element = owned ? ElementOf(static_cast<int>(*owned)) : nullptr) element->Active();
    }
    return SetColor(UIResources::IconHelper::GetCharacterIconPath(characterIcon), mstHasColor, userHasColor);
}

Task<> UIPartsOption::InitOrnamentOption(std::string ornamentIcon, bool mstHasColor, bool userHasColor) {
    _optionElementsRoot->SetActive(false);
    return SetColor(UIResources::IconHelper::GetOrnamentIconPath(ornamentIcon), mstHasColor, userHasColor);
}

Task<> UIPartsOption::SetColor(std::string path, bool mstHasColor, bool userHasColor) {
    _colorRoot->SetActive(mstHasColor);
    _colorInactive->SetActive(!userHasColor);
    _cardIcon->GetSceneObject()->SetActive(false);
    co_await _picture.Load(_cardIcon, std::move(path), GetCancellationToken());
    _cardIcon->GetSceneObject()->SetActive(true);
}

}  // namespace game::ui
