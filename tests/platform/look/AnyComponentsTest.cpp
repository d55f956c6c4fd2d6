#include <gtest/gtest.h>

#include <random>

#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/log/Log.h"
#include "platform/object/AllTypes.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Input.h"
#include "tests/support/Seeds.h"

namespace platform {

namespace {

// All but those that need the rest of their template.
std::vector<const Type*> ComponentTypes() {
    auto types = AllTypes();
    for (const auto* info : TemplateInfo::All()) std::erase(types, &info->MainType());
    std::erase_if(types,
                  [](const Type* type) { return !type->IsCreatable() || !Cast<Component>(type->Create()); });
    return types;
}

// Any components on any objects, with any values, in any order: below canvases and in the world.
class AnyComponents {
public:
    explicit AnyComponents(uint32_t seed) : _random(seed) {}

    void Step() {
        std::erase_if(_objects, [](const auto& object) { return !object; });
        if (_objects.empty())
            _objects = {Canvas::Create("Screen")->GetSceneObject(), SceneObject::Create("World")};
        const Ptr<SceneObject> object = Any(_objects);
        const Ptr<Component> component = Any(object->Components());
        switch (Below(10)) {
            case 0:
            case 1:
                return _objects.push_back(SceneObject::Create("New", object));
            case 2:
                return object->SetActive(!object->IsActiveSelf());
            case 3:
                return component->SetEnabled(!component->IsEnabled());
            case 4:
                return Destroy(Cast<Transform>(component) ? Ptr<Object>(object) : component);
            case 5:
                if (_objects.size() < 50) _objects.push_back(Clone(*object, object->Parent()));
                return;
            case 6:
                if (const auto outer = Any(_objects); !outer->IsChildOf(*object)) object->SetParent(outer);
                return;
            case 7:
                return Touch({static_cast<float>(Below(1280)), static_cast<float>(Below(720))});
            default:
                static const auto types = ComponentTypes();
                SetValues(*object->AddComponent(*Any(types)));
        }
    }

private:
    int Below(int end) { return static_cast<int>(_random() % static_cast<uint32_t>(end)); }
    template <class List>
    const typename List::value_type& Any(const List& list) {
        return list[static_cast<size_t>(Below(static_cast<int>(list.size())))];
    }

    void Touch(Vector2 position) { Below(2) ? Input::TouchDown(0, position) : Input::TouchUp(0, position); }

    void SetValues(Component& component) {
        for (auto* member = component.FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized || Below(3) > 0) continue;
            auto& field = static_cast<SerializedField&>(*member);
            if (field.Shape() != FieldShape::Value) continue;
            if (&field.ValueType() == &TypeOf<float>())
                *static_cast<float*>(field.Value()) = Any(std::vector{-1.0f, 0.0f, 0.5f, 300.0f});
            if (&field.ValueType() == &TypeOf<int>()) *static_cast<int*>(field.Value()) = Below(4) - 1;
            if (&field.ValueType() == &TypeOf<bool>()) *static_cast<bool*>(field.Value()) = Below(2) > 0;
        }
    }

    std::mt19937 _random;
    std::vector<Ptr<SceneObject>> _objects;
};

TEST(Components, GetAlongInAnyCompany) {
    const int listener = Log::AddListener([](const LogEntry& entry) {
        if (entry.type == LogType::Exception) ADD_FAILURE() << entry.Text();
        return false;
    });
    Bitmap picture(320, 180);
    for (const auto seed : Seeds(60)) {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        AnyComponents components(seed);
        for (int i = 0; i < 300; ++i) {
            components.Step();
            if (i % 3 == 0) FrameLoop::RunFrame(i % 2 ? 0.02f : 0.3f);
        }
        ScenePicture::Draw(picture);
        Input::ReleaseAll();
        EngineScene::EndAll();
        FrameLoop::RunFrames(2);
    }
    Log::RemoveListener(listener);
}

}  // namespace

}  // namespace platform
