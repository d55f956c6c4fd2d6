#include "tools/view/Stage.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/content/KnownPictures.h"
#include "platform/event/EventSystem.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/look/LayoutFile.h"
#include "platform/look/PlainLook.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"
#include "platform/window/Screen.h"
#include "tools/view/SampleRows.h"
#include "world/common/ModelDetails.h"

using namespace platform;

namespace {

constexpr const char* c_sun = "Things/sun";
// What is no look, or needs the running game.
constexpr const char* c_leftOut[] = {"master/", "strings/", "Prefabs/Audio/", "Scenes/Bootstrap/",
                                     "Scenes/Error/"};

// A picture alone, as large as there is room.
constexpr const char* c_picture =
    R"({{"place": {{"anchor": "fill"}}, "children": [{{"widget": "Image", "image": "{0}",)"
    R"( "place": {{"anchor": "fill", "margins": [40, 40, 40, 40]}}, "values": {{"keepsAspect": true}}}}]}})";

bool IsPicture(const std::string& address) {
    return File::Exists(Path::Combine(Folders::Content(), address + ".svg"));
}

bool IsLeftOut(const std::string& address) {
    return std::ranges::any_of(c_leftOut, [&](const char* folder) { return address.starts_with(folder); });
}

// The game sees figures from the back and above; here a single one looks at who made it.
bool HasFace(const SceneObject& object) {
    return object.GetComponentsInChildren<game::world::ModelDetails>(true).size() == 1;
}

// What waits until the game calls it in is shown as it is then.
void CallIn(const SceneObject& object) {
    for (const auto& animator : object.GetComponentsInChildren<Animator>(true)) {
        if (animator->CurrentState().IsName("Hidden") && animator->HasState(0, NameHash("In")))
            animator->Play("In");
    }
}

FileTime LatestChange(const std::string& file) {
    FileTime latest = file.empty() ? FileTime() : File::LastWriteTime(file);
    for (const auto& path : Directory::GetFiles(Folders::Content(), "*", true)) {
        latest = std::max(latest, File::LastWriteTime(path));
    }
    return latest;
}

}  // namespace

Stage::Stage(std::string shown)
    : _shown(std::move(shown)), _isFile(!TemplateInfo::Find(_shown) && File::Exists(_shown)) {
    const auto events = SceneObject::Create("EventSystem");
    events->AddComponent<EventSystem>();
    events->AddComponent<PointerInput>();
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    _camera = camera->GetSceneObject();
    _camera->SetTag("MainCamera");
    _camera->AddComponent<ColliderRaycaster>();
    camera->SetFieldOfView(30);
    camera->SetBackgroundColor({0.62f, 0.72f, 0.84f});
    _canvas = Canvas::Create("Canvas")->GetSceneObject();
    const bool isUpright = Screen::Height() > Screen::Width();
    _canvas->AddComponent<CanvasScaler>()->SetReferenceResolution(isUpright ? Vector2{1080, 1920}
                                                                            : Vector2{1920, 1080});
    Show();
    if (_object && HasFace(*_object)) Turn(180);
}

Stage::~Stage() {
    for (const auto& object : {_object, _ground, _canvas, _camera}) {
        if (object) DestroyNow(object);
    }
}

Ptr<SceneObject> Stage::Make(Ptr<SceneObject> parent) const {
    const bool isPicture = IsPicture(_shown);
    if (!_isFile && !isPicture) return Instantiate(_shown, parent);
    const auto object = SceneObject::CreateInactive(std::string(Path::NameOnly(_shown)), parent);
    if (!ApplyLayout(isPicture ? Format(c_picture, _shown) : File::ReadAllText(_shown), _shown, *object)) {
        DestroyNow(object);
        return nullptr;
    }
    FillEmptyReferences(*object);
    object->SetActive(true);
    return object;
}

void Stage::Show() {
    _made = LatestChange(_isFile ? _shown : "");
    KnownPictures::Forget();
    auto made = Make(_canvas);
    if (!made) return;
    const auto* info = TemplateInfo::Find(_shown);
    const bool hasGraphics = made->GetComponentInChildren<Graphic>(true) != nullptr;
    const bool hasSolids = made->GetComponentInChildren<Renderer>(true) ||
                           (!hasGraphics && made->GetComponentInChildren<ParticleSystem>(true));
    _isScreen =
        info ? PlainLook::IsScreenPart(*info) || (hasGraphics && !hasSolids) : hasGraphics || !hasSolids;
    if (!_isScreen) {
        DestroyNow(made);
        made = Make(nullptr);
        if (made) game::world::ModelDetails::Show(*made);
    }
    if (_object) DestroyNow(_object);
    _object = made;
    FrameLoop::RunFrames(2);
    if (!_object) return;  // it ended by itself, having nothing to show
    if (!_isScreen) {
        Frame();
        return Turn(0);
    }

    const auto place = RectangleOf(*_object);
    const auto element = _object->GetComponent<LayoutElement>();
    const bool isPart = place->SizeDelta() == Vector2{100, 100} && element;  // others say how large it is
    if (isPart) {
        const Vector2 size{element->Preferred(LayoutAxis::Horizontal),
                           element->Preferred(LayoutAxis::Vertical)};
        if (size.x > 0 && size.y > 0) place->SetSizeDelta(size);
    }
    FillLists(*_object);
    CallIn(*_object);
}

// Moves the camera back until it sees all of the thing, from above as the game does, or its face.
void Stage::Frame() const {
    if (Camera::All().size() > 1) return;  // a scene with a view of its own
    if (!DirectionalLight::Current()) Instantiate(c_sun, _object);
    const auto& renderers = Renderer::All();
    const auto isSolid = [](const Renderer* renderer) {
        return !renderer->IsGround() && !renderer->IsSoft();
    };
    const bool hasSolid = std::ranges::any_of(renderers, isSolid);
    Bounds all;
    bool isFirst = true;
    for (const Renderer* renderer : renderers) {
        if (hasSolid && !isSolid(renderer)) continue;
        const Bounds own = renderer->WorldBounds();
        std::exchange(isFirst, false) ? void(all = own) : all.Encapsulate(own);
    }
    if (isFirst) all = Bounds::FromSize({0, 0.5f, 0}, Vector3::One);
    const auto camera = Camera::Main();
    const auto transform = _camera->GetTransform();
    transform->SetEulerAngles({HasFace(*_object) ? 10.0f : 35.0f, 0, 0});
    const float high = std::tan(camera->FieldOfView() * 0.5f * Maths::Deg2Rad) * 0.9f;
    const float wide = high * float(Screen::Width()) / float(Screen::Height());
    float distance = 0;
    for (int corner = 0; corner < 8; ++corner) {
        const auto side = [&](int bit) { return corner & bit ? 1.0f : -1.0f; };
        const Vector3 point = transform->InverseTransformDirection(
            {all.extents.x * side(1), all.extents.y * side(2), all.extents.z * side(4)});
        distance =
            std::max({distance, std::abs(point.x) / wide - point.z, std::abs(point.y) / high - point.z});
    }
    transform->SetPosition(all.center - transform->Forward() * distance);
    camera->SetPlanes(camera->NearPlane(), std::max(camera->FarPlane(), distance * 3));
}

void Stage::StandBesideSomebody() {
    if (_isScreen || Camera::All().size() > 1) return;
    _ground = SceneObject::Create("Ground");
    Instantiate("Things/Meadow/ground", _ground);
    Instantiate("Prefabs/Characters/character_FernArcher", _ground)
        ->GetTransform()
        ->SetLocalScale({1.4f, 1.4f, 1.4f});
    const auto camera = _camera->GetTransform();
    camera->SetEulerAngles({53, 0, 0});
    camera->SetPosition(Vector3{0, 1.5f, 0} - camera->Forward() * 22);
}

Film Stage::Draw() {
    constexpr int c_pictures = 16;
    StandBesideSomebody();
    if (_object) DestroyNow(_object);
    _object = Make(_isScreen ? _canvas : nullptr);
    if (!DirectionalLight::Current()) Instantiate(c_sun, _ground);
    if (_isScreen && _object) CallIn(*_object);
    // As the game does, which leaves the others to themselves.
    if (const auto dots = _object ? _object->GetComponentInChildren<ParticleSystem>() : nullptr) dots->Play();
    Film film;
    for (int i = 0; i < c_pictures; ++i) {
        FrameLoop::RunFrames(i == 0 ? 1 : 6);
        film.Add(DrawFrame().Half());
    }
    return film;
}

void Stage::Turn(float degrees) {
    if (_isScreen || !_object || Camera::All().size() > 1) return;
    _turn += degrees;
    _object->GetTransform()->SetEulerAngles({0, _turn, 0});
}

bool Stage::HasChanged() const { return LatestChange(_isFile ? _shown : "") != _made; }

Bitmap DrawFrame() {
    Bitmap picture(Screen::Width(), Screen::Height());
    ScenePicture::Draw(picture);
    return picture;
}

std::vector<std::string> AllAddresses() {
    std::vector<std::string> all;
    for (const auto* info : TemplateInfo::All()) all.push_back(info->Address());
    const std::string folder = Folders::Content();
    for (const auto& path : Directory::GetFiles(folder, "*.json", true)) {
        const std::string address(Path::WithoutExtension(path.substr(folder.size() + 1)));
        if (!IsLeftOut(address) && IsLayout(address)) all.push_back(address);
    }
    for (const auto& path : Directory::GetFiles(Path::Combine(folder, "Image"), "*.svg", true))
        all.push_back(std::string(Path::WithoutExtension(path.substr(folder.size() + 1))));
    std::erase_if(all, IsLeftOut);
    std::ranges::sort(all);
    all.erase(std::unique(all.begin(), all.end()), all.end());
    return all;
}
