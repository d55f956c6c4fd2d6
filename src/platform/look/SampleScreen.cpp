#include "platform/animation/Animator.h"
#include "platform/animation/Callable.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/draw/Texture.h"
#include "platform/look/PlainWidgets.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "platform/widget/InputField.h"
#include "platform/widget/ScrollArea.h"
#include "platform/widget/Slider.h"
#include "platform/widget/Toggle.h"
#include "platform/widget/VirtualStick.h"

// A screen with one of everything that a template can have: seen with ./view Samples, and drawn in a test.
// The second address has no layout file, so it shows the plain look of the same fields.
namespace platform {

namespace {

class SampleScreen final : public Component {
private:
    void OnStarted() override {
        _startButton->Clicked().Subscribe(this, [this] { _showTimeline->Play(); });
        _volumeSlider->Changed().Subscribe(this, [this](float value) { ShowVolume(value); });
        ShowVolume(_volumeSlider->Value());
        for (const char* name :
             {"Mira", "Old Tomas", "ハル", "Sister Anne", "小明", "The cook", "Nobody", "Stowaway"}) {
            AddSailor(name);
        }
        ShowPortrait();
        _showTimeline->Play();
    }
    void AddSailor(const std::string& name) {
        const auto row = SceneObject::Create(name, _crewList->Content()->GetSceneObject());
        const auto button = row->AddComponent<Button>();
        DressWidget(*row);
        row->GetComponent<Image>()->SetColor({0.29f, 0.39f, 0.58f});
        button->Clicked().Subscribe(this, [this, name] {
            Greet(name + " salutes.");
            _badgeAnimator->Play("play");
        });
    }
    // A figure on a layer of its own, drawn into a texture.
    void ShowPortrait() {
        const auto stage = SceneObject::Create("Portrait", GetSceneObject());
        stage->GetTransform()->SetPosition({0, -1000, 0});
        const auto figure = SceneObject::Create("Figure", stage)->AddComponent<Renderer>();
        figure->SetShape(PlainShape::Capsule);
        figure->SetColor({0.95f, 0.72f, 0.35f});
        _helmStick->Dragged().Subscribe(this, [figure](PointerEvent&, Vector2 way) {
            figure->GetTransform()->SetLocalEulerAngles({way.y * 60, 0, way.x * -60});
        });
        const auto camera = SceneObject::Create("Camera", stage)->AddComponent<Camera>();
        camera->GetTransform()->SetLocalPosition({0, 0, -5});  // the canvas scales the whole stage
        camera->SetFieldOfView(30);
        camera->SetBackgroundColor({0.27f, 0.42f, 0.62f});
        Layers::SetTree(*stage, Layers::Diorama);
        camera->SetCullingMask(Layers::MaskOf(Layers::Diorama));
        _portrait = New<RenderTexture>(600, 440, "Portrait");
        camera->SetTargetTexture(_portrait);
        _portraitImage->SetTexture(_portrait);
    }
    void ShowVolume(float value) {
        _volumeText->SetText("Volume " + std::to_string(int(value * 100 + 0.5f)) + "%");
    }
    void Greet(const std::string& text) { _messageText->SetText(text); }

    Serialized<Label> _titleText{"titleText"};
    Serialized<Label> _messageText{"messageText"};
    Serialized<RawImage> _portraitImage{"portraitImage"};
    Serialized<Toggle> _musicToggle{"musicToggle"};
    Serialized<Slider> _volumeSlider{"volumeSlider"};
    Serialized<Label> _volumeText{"volumeText"};
    Serialized<InputField> _nameInput{"nameInput"};
    Serialized<ScrollArea> _crewList{"crewList"};
    Serialized<VirtualStick> _helmStick{"helmStick"};
    Serialized<std::vector<Button>> _tabButtons{"tabButtons"};
    Serialized<Button> _startButton{"startButton"};
    Serialized<Animator> _badgeAnimator{"badgeAnimator"};
    Serialized<Timeline> _showTimeline{"showTimeline"};
    Serialized<float> _patience{"patience", 2.0f};
    Ref<RenderTexture> _portrait;
    Callable _greet{"Greet", [this](const std::string& text) { Greet(text); }};
};

const Template<SampleScreen> s_sampleScreen{"Samples/UI_Layout_Harbour"};
const Template<SampleScreen> s_plainSampleScreen{"Samples/UI_Layout_HarbourPlain"};

}  // namespace

}  // namespace platform
