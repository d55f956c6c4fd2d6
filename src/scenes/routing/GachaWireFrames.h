/*
 * Declares the three navigation objects of the gacha: one for the screens around a draw, one for
 * the play itself and one for the detail page. Each implements its own interface, so a screen can
 * depend on just the moves it needs. Scenes, factories and services come in as injected fields,
 * mostly behind forward declarations, and their full types are needed where the methods are
 * defined.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/IGachaDetailWireFrame.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::remote {
class GachaRemoteLogic;
}
namespace game::screens {
class GachaConfirmViewController;
class GachaCutInViewController;
class GachaDetailWebViewController;
class GachaPlayAcquireCharacterViewController;
class GachaPlayResultViewController;
struct IGlobalMenuWireFrame;
}  // namespace game::screens
namespace game::ui {
struct ITapInterrupter;
}

namespace game::scenes {

class Gacha;
class GachaPlay;

// Moves between scenes through _gacha and the global menu, and opens windows on the parent it's
// given.
class GachaWireFrame final : public Object, public Implements<screens::IGachaWireFrame> {
public:
    // Ends when the window has closed; true means that the draw is to go ahead.
    Task<bool> ToGachaConfirm(Parent parent, screens::GachaConfirmArgs args) override;
    // The parent isn't used, since the shop is a scene change and not a window.
    Task<> ToShop(Parent parent) override;
    Task<> ShowGachaCutIn(Parent parent, screens::GachaCutInArgs args) override;
    Task<> ToGachaSelectPickup(screens::GachaSelectPickupArgs args) override;
    Task<> ToGachaTop(std::string gachaId) override;
    Task<> ToGachaPlay(usecases::GachaPlayParam param) override;
    Task<> ToStatusDetail(DioramaPlacementType dioramaPlacementType, std::string masterId, int level,
                          int rank, EnumElementType elementType) override;

private:
    Inject<Gacha> _gacha;
    Inject<IFactory<screens::GachaConfirmViewController>> _gachaConfirmFactory;
    Inject<IFactory<screens::GachaCutInViewController>> _gachaCutInFactory;
    Inject<remote::GachaRemoteLogic> _gachaRemoteLogic;
    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<ui::ITapInterrupter> _tapInterrupter;
};

// Works on the scene of a draw in progress. Showing and hiding the acquired character form a pair:
// the handle from the first is the argument of the second, and this object doesn't remember it.
class GachaPlayWireFrame final : public Object, public Implements<screens::IGachaPlayWireFrame> {
public:
    Task<> ShowGachaResult(usecases::GachaPlayParam param) override;
    Task<Parent> ShowGachaPlayAcquireCharacter(Parent parent,
                                               screens::GachaPlayAcquireCharacterArgs args) override;
    Task<> HideGachaPlayAcquireCharacter(Parent target) override;
    Task<Ptr<ISceneTransition>> CreateGachaTransition() override;

private:
    Inject<GachaPlay> _gachaPlay;
    Inject<IFactory<screens::GachaPlayResultViewController>> _gachaPlayResultFactory;
    Inject<IFactory<screens::GachaPlayAcquireCharacterViewController>> _acquireCharacterFactory;
};

// Depends on no scene, only on a parent to present the page on.
class GachaDetailWireFrame final : public Object, public Implements<screens::IGachaDetailWireFrame> {
public:
    Task<> ToGachaDetail(Ptr<ui::RZUIViewController> parent, std::string gachaId, std::string gachaTitle,
                         std::string gachaInfoUrl) override;

private:
    Inject<IFactory<screens::GachaDetailWebViewController>> _gachaDetailWebFactory;
};

}  // namespace game::scenes
