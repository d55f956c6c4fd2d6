#include "tools/view/MotionViewer.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "platform/ui/Label.h"

namespace game {

namespace {

const ComponentType<CameraController> s_cameraControllerType;
const ComponentType<ModelButton> s_modelButtonType;
const ComponentType<MotionButton> s_motionButtonType;
const ComponentType<MapchipsManager> s_mapchipsManagerType;
const Template<MotionViewer> s_motionViewer{"Tools/MotionViewer"};

struct ElementColor {
    const char* word;
    Color color;
};
const ElementColor s_elementColors[] = {
    {"_Blue", {0.35f, 0.6f, 1}},      {"_Brown", {0.7f, 0.5f, 0.35f}}, {"_Green", {0.45f, 0.8f, 0.4f}},
    {"_Purple", {0.7f, 0.45f, 0.9f}}, {"_Red", {0.95f, 0.4f, 0.35f}},  {"_Yellow", {1, 0.85f, 0.3f}},
};

void ShowText(const Component& button, const std::string& text) {
    const auto label = button.GetSceneObject()->GetComponentInChildren<Label>(true);
    if (label) label->SetText(text);
}

}  // namespace

void CameraController::OnCreated() {
    _xRotSlider->SetRange(-90, 90);
    _yRotSlider->SetRange(-180, 180);
    _sizeSlider->SetRange(0.1f, 5);
    _sizeSlider->SetValueSilently(1);
    for (auto* slider : {_xRotSlider.Get(), _yRotSlider.Get(), _sizeSlider.Get()}) {
        slider->Changed().Subscribe(this, [this](float) { SetValue(); });
    }
    _ingameButton->Clicked().Subscribe(this, [this] { SetIngameTemplate(); });
    _formationButton->Clicked().Subscribe(this, [this] { SetFormationTemplate(); });
    _detailButton->Clicked().Subscribe(this, [this] { SetDetailTemplate(); });
}

void CameraController::SetValue() {
    _cameraRoot->SetRotation(Quaternion::Euler(_xRotSlider->Value(), _yRotSlider->Value(), 0));
    _cameraRoot->SetLocalScale(Vector3::One * _sizeSlider->Value());
}

void CameraController::SetTemplate(float xRotation, float yRotation, float size) {
    _xRotSlider->SetValueSilently(xRotation);
    _yRotSlider->SetValueSilently(yRotation);
    _sizeSlider->SetValueSilently(size);
    SetValue();
}

void ModelButton::SetPath(const std::string& path) {
    _modelPath = path;
    const auto segments = Split(path, "/");
    ShowText(*this, std::string(segments[std::min<size_t>(segments.size() - 1, 5)]));
    for (const auto& [word, color] : s_elementColors) {
        if (path.find(word) != std::string::npos) _image->SetColor(color);
    }
}

void MotionButton::SetName(const std::string& name) {
    _triggerName = name;
    ShowText(*this, name);
}

}  // namespace game
