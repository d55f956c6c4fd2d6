/*
 * Presents one character and closes by itself when the timeline is over. ViewDidLoad creates the
 * layout, starts the visuals and awaits the status panel; ViewDidAppear plays the timeline and
 * then dismisses the window. A super-rare character gets a card picture with a shining mask, the
 * others a model on a stage that lives as long as the view.
 */
#include "screens/gacha/GachaCutIn.h"

#include "data/master/CharacterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Callable.h"
#include "platform/camera/Material.h"
#include "platform/draw/Texture.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RenderTextureMisc.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/StatusPictures.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPartsStatusCmn.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UILayoutGachaCutIn final : public CancellationComponent {
public:
    // Runs unawaited, so it owns its copy of the name. The sound waits for the card of a
    // super-rare character and comes at once for others.
    Task<> SetImage(std::string modelName, bool isSr) {
        _picture.Clear(_characterImage);
        if (isSr) co_await LoadCard(modelName);  // others have none
        ui::PlaySystemSe("gacha_pickup");
    }
    Task<> SetStatusCmn(data::UIStatusModel status, bool isSr) {
        StatusCmn->SetRenderTexture(ui::RenderTextureMisc::UIRT());
        return StatusCmn->SetData(std::move(status), !isSr, nullptr, GetCancellationToken());
    }
    Task<> PlayAppear() { return ui::TimelineHelper::PlayTimeline(_appearTimeline, GetCancellationToken()); }

    Serialized<ui::UIPartsStatusCmn> StatusCmn{"statusCmn"};
    std::function<void()> OnFrameIn;

private:
    Task<> LoadCard(std::string modelName) {
        // The suffix picks the part: a model called "abc" asks for the path of "abc_BM" for the
        // picture and "abc_MM" for the mask.
        const auto address = [&](const char* part) {
            return UIResources::IconHelper::GetStatusDetailBGPath(modelName + part);
        };
        const auto token = GetCancellationToken();
        // The mask is loaded only if the picture was, since it shines on that picture.
        if (co_await _picture.Load(_characterImage, address("_BM"), token))
            co_await _mask.Load([this](Ref<Sprite> mask) { ShowMask(mask); }, address("_MM"), token);
    }
    void ShowMask(const Ref<Sprite>& mask) {
        // Without a mask no material is made and the picture stays plain.
        if (!mask) return;
        _material = ui::MakeCardMaterial(_characterImage);
        ui::LetShine(*_material, mask->GetTexture());
    }

    Serialized<Image> _characterImage{"characterImage"};
    Serialized<Timeline> _appearTimeline{"appearTimeline"};
    ui::PictureSlot _picture, _mask;
    Ref<Material> _material;
    // Passes the timeline's signal on. The callback is optional and calling an empty std::function
    // throws, hence the test.
    Callable _frameIn{"OnFrameInSignalEmit", [this] {
                          if (OnFrameIn) OnFrameIn();
                      }};
};
static const Template<UILayoutGachaCutIn> s_cutIn{"Prefabs/UI/OutGame/Gacha/UI_Layout_GachaCutIn"};

Task<> GachaCutInViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutGachaCutIn>(s_cutIn.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The presentation of a character has no layout");
    // Set before ViewDidAppear starts the timeline, so the signal finds its callback.
    _layout->OnFrameIn = _args.OnFrameIn;
    const auto* character = _mstCharacters->Get(_args.TargetCharacterId);
    const auto& status = _args.TargetUIStatusModel;
    const bool isSr = status.Rarity == static_cast<int>(data::EnumRarity::SuperRare);
    // Not awaited, so a slow picture holds up neither the status panel nor the timeline.
    AsyncFlow::Run(_layout->SetImage(character->ModelName, isSr));
    if (!isSr) {
        // Created only here, so the stage stays empty for super-rare characters.
        _stage.emplace();
        AsyncFlow::Run(_stage->Add(character->ModelName, character->Element(),
                                   DioramaPlacementType::Character, _dioramaResourceSource, ViewToken()));
    }
    co_await _layout->SetStatusCmn(status, isSr);
}

Task<> GachaCutInViewController::ViewDidAppear() {
    co_await _layout->PlayAppear();
    // Not awaited, or the appearing step would have to wait for the window's own closing.
    AsyncFlow::Run(Dismiss());
}
void GachaCutInViewController::ViewDidUnload() {
    // Lets the stage go before the base class unloads the view; does nothing if there was none.
    _stage.reset();
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
