#include <thread>

#include "assets/loader/ResourceLoader.h"
#include "platform/camera/Material.h"
#include "platform/container/Container.h"
#include "platform/look/PlainLook.h"
#include "platform/ui/Image.h"
#include "platform/widget/Button.h"
#include "platform/window/Screen.h"
#include "tests/ui/UIStage.h"
#include "ui/common/CommonUIProvider.h"
#include "ui/common/IconMaterialOverride.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/common/SystemCanvasController.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {
namespace {

class Rig : public UIStage {
protected:
    Rig() {
        PlainLook::Install();
        Screen::SetSize(1080, 1920);
    }
    ~Rig() override { Screen::SetInsets(0, 0, 0, 0); }

    static Ptr<CommonUIProvider> MakeRig() {
        return test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/UI/Common/CommonUIProvider"))
            ->GetComponent<CommonUIProvider>();
    }
    // A button over the whole parent.
    int& MakeButton(const std::string& name, const Ptr<SceneObject>& parent) {
        const auto place = MakePlace(name, parent);
        place->AddComponent<Image>();
        place->AddComponent<Button>()->Clicked().Subscribe([this, name] { ++taps[name]; });
        return taps[name];
    }
    std::map<std::string, int> taps;
};

}  // namespace

TEST_F(Rig, TouchesAndThePostCameraFollowWhoeverStillHoldsThem) {
    const auto rig = MakeRig();
    const auto main = SceneObject::Create("Main")->AddComponent<Camera>();
    rig->OverlayOnCamera(main);
    EXPECT_EQ(CameraData::Of(main)->Stack()->size(), 2u);

    int& below = MakeButton("Below", rig->RequestCanvasRoot()->Root());
    auto firstRoot = rig->RequestPostCanvasRoot(), secondRoot = rig->RequestPostCanvasRoot();
    const auto firstGuard = rig->CanvasTapGuard(), secondGuard = rig->CanvasTapGuard(),
               postGuard = rig->PostCanvasTapGuard();
    player.Wait(0.1f);
    EXPECT_TRUE(rig->PostCamera()->IsEnabled());
    EXPECT_FALSE(player.CanTap("Below"));

    secondGuard->Dispose();
    secondGuard->Dispose();
    postGuard->Dispose();
    firstRoot->Dispose();
    firstRoot->Dispose();
    player.Wait(0.1f);
    EXPECT_TRUE(rig->PostCamera()->IsEnabled()) << "a handle counts once";
    EXPECT_FALSE(player.CanTap("Below"));

    firstGuard->Dispose();
    secondRoot = nullptr;  // forgotten, and so at its end
    player.Wait(0.1f);
    EXPECT_FALSE(rig->PostCamera()->IsEnabled());
    player.Tap("Below");
    EXPECT_EQ(below, 1);

    const auto late = rig->CanvasTapGuard();
    const auto lateRoot = rig->RequestPostCanvasSafeRoot();
    DestroyNow(rig->GetSceneObject());
    late->Dispose();
    EXPECT_FALSE(lateRoot->SafeRoot());
    lateRoot->Dispose();
}

TEST_F(Rig, EveryRigStandsAloneAndAFreePlaceIsTakenAgain) {
    const auto x = [](const Ptr<CommonUIProvider>& rig) { return rig->GetTransform()->Position().x; };
    const auto first = MakeRig(), second = MakeRig(), third = MakeRig();
    const float free = x(second);
    EXPECT_NE(x(first), free);
    EXPECT_NE(x(third), free);
    DestroyNow(second->GetSceneObject());
    EXPECT_EQ(x(MakeRig()), free);
}

TEST_F(Rig, TheDesignStaysInViewWithinTheSafeArea) {
    const auto rig = MakeRig();
    const auto scaler = rig->UI_Canvas()->GetComponent<CanvasScaler>();
    struct Case {
        int width, height;
        float size;
        ScreenMatch match;
    };
    for (const auto& [width, height, size, match] : {Case{1080, 2400, 12, ScreenMatch::Width},
                                                     {1440, 1920, 9.6f, ScreenMatch::Height},
                                                     {1080, 1920, 9.6f, ScreenMatch::Width}}) {
        Screen::SetSize(width, height);
        player.Wait(0.1f);
        EXPECT_NEAR(rig->UICamera()->OrthographicSize(), size, 1e-4f) << width << "x" << height;
        EXPECT_EQ(scaler->Match(), match) << width << "x" << height;
    }
    Screen::SetSize(1080, 2400);
    const auto root = rig->CanvasRectTransform();
    for (const float inset : {100.0f, 0.0f, 240.0f}) {  // from the designed anchors each time
        Screen::SetInsets(0, 0, inset, inset);
        player.Wait(0.1f);
        EXPECT_NEAR(root->AnchorMin().y, inset / 2400, 1e-5f);
        EXPECT_NEAR(root->AnchorMax().y, 1 - inset / 2400, 1e-5f);
    }
}

TEST_F(Rig, TheLoadingIndicatorGoesWithItsHandle) {
    const auto container = New<Container>("Test");
    const auto system = MakePlace("System")->AddComponent<RZUICanvas>();
    container->Bind<RZUICanvas>().Instance(system).WithId("SystemCanvas");
    container->BindWithInterfaces<SystemUI_Loading>().Cached();
    container->BindWithInterfaces<SystemCanvasController>().Cached();
    const auto loading = container->Resolve<IUILoading>();
    int& below = MakeButton("Below", canvas);
    system->GetSceneObject()->SetAsLastSibling();

    const auto open = test::Await(loading->PlayLoading());
    player.Tap("Below");
    EXPECT_EQ(below, 1);
    const auto closed = test::Await(loading->PlayLoadingAndTouchGuard());
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Below"));
    EXPECT_EQ(system->GetSceneObject()->ChildCount(), 2u);

    std::thread([&] { closed->Dispose(); }).join();
    closed->Dispose();
    player.Wait(0.1f);
    EXPECT_EQ(system->GetSceneObject()->ChildCount(), 1u);
    player.Tap("Below");

    container->Resolve<ISystemCanvas>()->ClearCanvas();
    player.Wait(0.1f);
    EXPECT_EQ(system->GetSceneObject()->ChildCount(), 0u);
    open->Dispose();

    DestroyNow(system->GetSceneObject());
    test::Await(loading->PlayLoading())->Dispose();
}

TEST_F(Rig, AModelsCameraSeesItsLayerOnlyAndLetsItsTextureGo) {
    const auto provider =
        test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/UI/Common/RuntimeRTCameraProvider"))
            ->GetComponent<RuntimeRTCameraProvider>();
    auto texture = New<RenderTexture>(8, 8);
    const Ptr<RenderTexture> seen = texture;
    provider->EnableRenderTexture(true, std::move(texture), 40, CameraParam{30, {0, 0, -5}, {}});
    const auto camera = provider->GetSceneObject()->GetComponentInChildren<Camera>(true);
    EXPECT_EQ(camera->CullingMask(), 1 << 8);
    EXPECT_EQ(camera->TargetTexture(), seen);
    EXPECT_EQ(camera->FieldOfView(), 30);
    DestroyNow(provider->GetSceneObject());
    EXPECT_FALSE(seen);
}

TEST_F(Rig, AnIconsOwnMaterialObeysTheMasksAroundIt) {
    const auto icon = MakePlace("Icon")->AddComponent<IconMaterialOverride>();
    const auto masked = New<Material>("UI"), plain = New<Material>("UI"), own = New<Material>("Icon");
    masked->SetFloat("_Stencil", 3);
    own->SetFloat("_Stencil", 0);
    EXPECT_EQ(icon->GetModifiedMaterial(masked), masked);
    icon->SetOverrideMaterial(own);
    EXPECT_EQ(icon->GetModifiedMaterial(plain)->GetFloat("_Stencil"), 0);
    EXPECT_EQ(icon->GetModifiedMaterial(masked)->GetFloat("_Stencil"), 3);
    EXPECT_EQ(own->GetFloat("_Stencil"), 0) << "the caller's material is copied";
    icon->SetOverrideMaterial(nullptr);
    EXPECT_EQ(icon->GetModifiedMaterial(masked), masked);
}

}  // namespace game::ui
