#pragma once

#include <gtest/gtest.h>

#include "assets/loader/ResourceManager.h"
#include "platform/event/EventSystem.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Screen.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUIViewBundle.h"

namespace game::ui {

// A screen to play on: a canvas that can be touched, the view templates and the UI manager.
class UIStage : public testing::Test {
protected:
    UIStage() {
        const auto events = SceneObject::Create("Events");
        events->AddComponent<EventSystem>();
        events->AddComponent<PointerInput>();
        canvas = Canvas::Create("Canvas")->GetSceneObject();
        GameUIManager::SetCreator<GameUIManager>();
        UIManager::GetInstance();
        ::test::Await(RZUIViewBundle::Main().Load());
        ::test::Player::SetGate([] {
            const auto manager = UIManager::GetInstance(false);
            return !manager || manager->EventEnabled();
        });
        player.Wait(0.2f);  // the first taps of all are refused
    }
    void TearDown() override {
        ::test::Player::SetGate(nullptr);
        GameUIManager::Destroy();
        UIManager::Destroy();
        EngineScene::EndAll();
        assets::ResourceManager::Destroy();
        FrameLoop::EndAllWaits();
    }

    // A child over the whole parent, which is the canvas unless named.
    Ptr<SceneObject> MakePlace(std::string name, Ptr<SceneObject> parent = nullptr) {
        const auto place = SceneObject::Create(std::move(name), parent ? parent : canvas);
        RectangleOf(*place)->Stretch();
        return place;
    }

    ::test::Player player;
    Ptr<SceneObject> canvas;
};

// An upright screen on which templates have their looks.
class UprightScreen {
protected:
    UprightScreen() {
        PlainLook::Install();
        Screen::SetSize(1080, 1920);
    }
    ~UprightScreen() {
        SetTemplateDresser(nullptr);
        Screen::SetSize(1280, 720);
    }
};
class PaintedStage : UprightScreen, public UIStage {};

// Hands out places on a stage's canvas.
class StageLayers final : public Object, public Implements<IUILayerRoot, ITapGuard> {
public:
    explicit StageLayers(Ptr<SceneObject> root) : _root(std::move(root)) {}
    Ptr<SceneObject> PostCanvasRoot() const override { return _root; }
    UIRootHolderRef RequestPostCanvasRoot() override { return std::make_shared<Holder>(*this); }
    Ptr<Canvas> UI_Canvas() const override { return _root->GetComponentInParent<Canvas>(); }
    Ptr<SceneObject> CanvasRoot() const override { return _root; }
    UIRootHolderRef RequestCanvasRoot() override { return std::make_shared<Holder>(*this); }
    AutoReleaseHandle PostCanvasTapGuard() override { return Guard(); }
    AutoReleaseHandle CanvasTapGuard() override { return Guard(); }

    int holders = 0;
    int guards = 0;

private:
    class Holder final : public IUIRootHolder {
    public:
        explicit Holder(StageLayers& layers) : _layers(&layers) { ++layers.holders; }
        ~Holder() override { Dispose(); }
        Ptr<SceneObject> Root() const override { return _layers->_root; }
        void Dispose() override {
            if (!std::exchange(_isDisposed, true) && _layers) --_layers->holders;
        }

    private:
        Ptr<StageLayers> _layers;
        bool _isDisposed = false;
    };
    AutoReleaseHandle Guard() {
        ++guards;
        return OnRelease([self = Ptr<StageLayers>(this)] {
            if (self) --self->guards;
        });
    }

    Ptr<SceneObject> _root;
};

}  // namespace game::ui
