#pragma once

#include <optional>

#include "data/rows/EnumVignetteElementType.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
}

namespace game::ui {

// An element of which a kind can be; covered until the player has it.
class UIPictureBookOptionElement final : public Component {
public:
    void Active();
    void InActive();

private:
    Serialized<SceneObject> _inactive{"inactive"};
};

// The kinds in which there is a character or an ornament: its elements, and another colour.
class UIPartsOption final : public CancellationComponent {
public:
    using Elements = std::vector<std::optional<data::EnumVignetteElementType>>;

    // All elements that exist, by their numbers, and those that the player has.
    Task<> InitCharacterOption(std::string characterIcon, std::vector<int> masterElements,
                               Elements pictureElements, bool mstHasColor, bool userHasColor);
    Task<> InitOrnamentOption(std::string ornamentIcon, bool mstHasColor, bool userHasColor);

private:
    Ptr<UIPictureBookOptionElement> ElementOf(int value) const;
    Task<> SetColor(std::string path, bool mstHasColor, bool userHasColor);

    Serialized<std::vector<UIPictureBookOptionElement>> _pictureBookOptionElements{
        "pictureBookOptionElements"};  // from the first element on
    Serialized<SceneObject> _colorRoot{"colorRoot"};
    Serialized<SceneObject> _colorInactive{"colorInactive"};
    Serialized<SceneObject> _optionElementsRoot{"optionElementsRoot"};
    Serialized<Image> _cardIcon{"cardIcon"};
    PictureSlot _picture;
};

}  // namespace game::ui
