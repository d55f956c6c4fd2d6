#pragma once

#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/animation/Animator.h"
#include "platform/math/Color.h"
#include "platform/record/Enum.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Image.h"
#include "platform/widget/Button.h"
#include "platform/widget/Slider.h"

// A scene for looking at models and their motions: ./view Tools/MotionViewer
namespace game {

// Turns and scales the rig that the camera stands on.
class CameraController final : public Component {
public:
    void SetValue();  // as the sliders say
    void SetIngameTemplate() { SetTemplate(-53, 180, 3); }
    void SetFormationTemplate() { SetTemplate(-40, -20, 1); }
    void SetDetailTemplate() { SetTemplate(-10, -30, 1); }

protected:
    void OnCreated() override;

private:
    void SetTemplate(float xRotation, float yRotation, float size);

    Serialized<Transform> _cameraRoot{"cameraRoot"};
    Serialized<Slider> _xRotSlider{"xRotSlider"}, _yRotSlider{"yRotSlider"}, _sizeSlider{"sizeSlider"};
    Serialized<Button> _ingameButton{"ingame"}, _formationButton{"formation"}, _detailButton{"detail"};
};

ENUM(ModelType, Chara, Object);

// Stands for a model, in the colour of the element that its path names.
class ModelButton final : public Component {
public:
    const std::string& ModelPath() const { return _modelPath; }
    void SetPath(const std::string& path);
    ModelType GetModelType() const { return _modelType; }
    void SetModelType(ModelType type) { _modelType = type; }

private:
    Serialized<std::string> _modelPath{"modelPath"};
    Serialized<ModelType> _modelType{"modelType"};
    Serialized<Image> _image{"image"};
};

// Stands for a trigger of the model's animator.
class MotionButton final : public Component {
public:
    const std::string& TriggerName() const { return _triggerName; }
    void SetName(const std::string& name);

private:
    Serialized<std::string> _triggerName{"triggerName"};
};

// The ground around the model: pieces, and where they go.
class MapchipsManager final : public Component {
public:
    void SetMapchips(const std::string& ground00Path, const std::string& out00Path,
                     const std::string& outcorner00Path) {}

private:
    Serialized<SceneObject> _ground00{"ground00", Optional}, _ground00Front{"ground00Front", Optional},
        _ground00Back{"ground00Back", Optional}, _out00{"out00", Optional},
        _outcorner00Front{"outcorner00Front", Optional}, _outcorner00Back{"outcorner00Back", Optional};
    Serialized<Transform> _ground00Parent{"ground00Parent", Optional},
        _ground00FrontParent{"ground00FrontParent", Optional},
        _ground00BackParent{"ground00BackParent", Optional}, _out00Parent{"out00Parent", Optional},
        _outcorner00FrontParent{"outcorner00FrontParent", Optional},
        _outcorner00BackParent{"outcorner00BackParent", Optional};
};

// The scene itself. Its controls have an operation each; so far only the camera's do something.
class MotionViewer final : public Component {
public:
    void SetModel(const Ptr<ModelButton>& button) {}
    void SetGround(const Ptr<ModelButton>& button) {}
    void SetEnvironment(const Ptr<ModelButton>& button) {}
    void SetMotion(const Ptr<MotionButton>& button) {}
    void BreakObject() {}
    void RespornObject() {}
    void ChangeFilterChara(const std::string& filter) {}
    void ChangeFilterObject(const std::string& filter) {}
    void ChangeFilterGround(const std::string& filter) {}
    void ChangeFilterEnvironment(const std::string& filter) {}
    void SetTurnTableActive(bool active) {}

private:
    Serialized<CameraController> _cameraController{"cameraController"};
    Serialized<Transform> _modelRoot{"modelRoot", Optional}, _turnTable{"turnTable", Optional};
    Serialized<Animator> _turnTableAnim{"turnTableAnim", Optional};
    Serialized<ModelButton> _modelButtonBase{"modelButtonBase", Optional},
        _groundButtonBase{"groundButtonBase", Optional},
        _environmentButtonBase{"environmentButtonBase", Optional};
    Serialized<MotionButton> _motionButtonBase{"motionButtonBase", Optional};
    Serialized<Button> _breakableButtonBase{"breakableButtonBase", Optional},
        _respornButtonBase{"respornButtonBase", Optional};
    Serialized<SceneObject> _breakableEffectS{"breakableEffectS", Optional},
        _breakableEffectM{"breakableEffectM", Optional}, _breakableEffectL{"breakableEffectL", Optional};
    Serialized<Rectangle> _charaScrollView{"charaScrollView", Optional},
        _objectScrollView{"objectScrollView", Optional}, _motionScrollView{"motionScrollView", Optional},
        _groundScrollView{"groundScrollView", Optional},
        _environmentScrollView{"environmentScrollView", Optional};
    Serialized<MapchipsManager> _mapchipsManager{"mapchipsManager", Optional};
    Serialized<SceneObject> _defaultEnvironment{"defaultEnvironment", Optional},
        _viewModel{"viewModel", Optional}, _groundModel{"groundModel", Optional},
        _environmentModel{"environmentModel", Optional};
    Serialized<ModelType> _modelType{"modelType"};
};

}  // namespace game
