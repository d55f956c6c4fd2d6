#include "tests/support/Sight.h"

#include <algorithm>

#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/draw/Texture.h"
#include "platform/scene/EngineScene.h"
#include "platform/text/Unicode.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/MeshGraphic.h"
#include "platform/ui/ShownText.h"
#include "platform/window/Screen.h"

namespace test {

using namespace platform;

namespace {

constexpr float c_opaque = 0.95f;

Vector2 OnScreen(const Vector3& point, const Ptr<Camera>& camera) {
    return camera ? camera->WorldToScreenPoint(point).XY() : point.XY();
}

Rect OnScreen(const Rectangle& rectangle, const Ptr<Camera>& camera) {
    Vector2 min = Vector2::One * Maths::Infinity, max = -min;
    for (const auto& corner : rectangle.WorldCorners()) {
        const Vector2 point = OnScreen(corner, camera);
        min = Vector2::Min(min, point);
        max = Vector2::Max(max, point);
    }
    return Rect::FromMinMax(min, max);
}

Rect Common(const Rect& a, const Rect& b) {
    return Rect::FromMinMax(Vector2::Max(a.Position(), b.Position()), Vector2::Min(a.Max(), b.Max()));
}

// The part of a rectangle that masks and the screen's edges leave.
struct SeenPart {
    Rect area;
    std::string hindrance;

    SeenPart(const SceneObject& object, const Rectangle& rectangle, const Ptr<Camera>& camera)
        : area(OnScreen(rectangle, camera)) {
        if (area.width <= 0 || area.height <= 0) hindrance = "it has no size";
        for (const SceneObject* outer = &object; outer; outer = outer->Parent().Get()) {
            const auto* around = dynamic_cast<const Rectangle*>(outer->GetTransform().Get());
            if (!around) break;
            if (around->parts.group && around->parts.group->Alpha() <= 0.01f)
                hindrance = "'" + outer->Name() + "' is transparent";
            if (around->parts.mask && outer != &object)
                Cut(OnScreen(*around, camera), "what '" + outer->Name() + "' shows");
        }
        Cut(Rect::From({}, Screen::Size()), "the screen");
    }
    void Cut(const Rect& window, const std::string& by) {
        if (!hindrance.empty()) return;
        area = Common(area, window);
        if (area.width <= 0 || area.height <= 0) hindrance = "it lies outside " + by;
    }
};

bool IsOpaque(const Texture& texture, const Rect& part) {
    const Bitmap& picture = texture.Picture();
    for (const Vector2 at : {Vector2{0.5f, 0.5f}, {0.2f, 0.2f}, {0.8f, 0.2f}, {0.2f, 0.8f}, {0.8f, 0.8f}}) {
        const Vector2 texel = part.Position() + part.Size() * at;
        const int x = int(texel.x), y = int(texel.y);
        const bool isInside = x >= 0 && y >= 0 && x < picture.Width() && y < picture.Height();
        if (!isInside || picture.At(x, y).a < c_opaque) return false;
    }
    return true;
}

// What only its drawing tells, as meshes and materials do, in a small picture.
bool LooksOpaque(Graphic& graphic, Vector2 size) {
    constexpr int c_side = 8;
    if (std::min(size.x, size.y) < c_side) return false;
    Bitmap picture(c_side, c_side);
    Painter painter(picture);
    painter.SetTransform({{c_side / size.x, 0}, {0, c_side / size.y}, {}});
    graphic.Draw(painter, size);
    return std::all_of(picture.Row(0), picture.Row(0) + c_side * c_side,
                       [](Pixel pixel) { return ToColor(pixel).a >= c_opaque; });
}

bool IsOpaque(Graphic& graphic, float alpha, Vector2 size) {
    if (graphic.GetColor().a * alpha < c_opaque || graphic.Blend() != BlendMode::Normal) return false;
    if (graphic.GetMaterial() || dynamic_cast<const MeshGraphic*>(&graphic))
        return LooksOpaque(graphic, size);
    if (const auto* image = dynamic_cast<const Image*>(&graphic)) {
        if (image->Fill().method != FillMethod::None && image->FillAmount() < 1) return false;
        if (const auto sprite = image->GetSprite()) return IsOpaque(*sprite->GetTexture(), sprite->Part());
        const auto& plate = image->Plate();
        return plate.color.a >= c_opaque && plate.bottom.value_or(Color::White).a >= c_opaque;
    }
    const auto* raw = dynamic_cast<const RawImage*>(&graphic);
    const auto texture = raw ? raw->GetTexture() : nullptr;
    return texture && IsOpaque(*texture, {0, 0, float(texture->Width()), float(texture->Height())});
}

// The last one lies on top.
Ptr<SceneObject> FindBelow(const std::vector<Ref<SceneObject>>& objects, const Screenful::Wish& isWanted,
                           bool includeInactive) {
    for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
        if (!includeInactive && !(*object)->IsActiveInHierarchy()) continue;
        if (auto found = FindBelow((*object)->Children(), isWanted, includeInactive)) return found;
        if (isWanted(**object)) return *object;
    }
    return nullptr;
}

}  // namespace

Screenful::Screenful() {
    Canvas::ForceUpdateAll();  // no frame was drawn since the last one changed things
    std::vector<Canvas*> canvases;
    Canvas::CollectInDrawingOrder(canvases);
    for (const Canvas* canvas : canvases) {
        const auto camera = canvas->GetCamera();
        if (canvas->IsSeenBy(camera.Get()) && !(camera && camera->TargetTexture()))
            Add(*canvas, *canvas->GetSceneObject(), 1);
    }
}

void Screenful::Add(const Canvas& canvas, const SceneObject& object, float alpha) {
    if (!object.IsActiveInHierarchy()) return;
    const auto* rectangle = dynamic_cast<const Rectangle*>(object.GetTransform().Get());
    if (rectangle) {
        const auto& parts = rectangle->parts;
        if (parts.canvas && parts.canvas != &canvas && parts.canvas->HasOwnOrder()) return;
        if (parts.group) alpha = parts.group->Alpha() * (parts.group->IgnoresOuterGroups() ? 1 : alpha);
        const int order = int(_order.size());
        _order.emplace(&object, order);
        if (parts.graphic && IsOpaque(*parts.graphic, alpha, rectangle->Size())) {
            const SeenPart seen(object, *rectangle, canvas.GetCamera());
            if (seen.hindrance.empty()) _covers.push_back({&object, seen.area, order});
        }
    }
    for (const auto& child : object.Children()) Add(canvas, *child, alpha);
}

Screenful::Sight Screenful::Look(const SceneObject& object) const {
    if (!object.IsActiveInHierarchy()) {
        const SceneObject* off = &object;
        while (off->IsActiveSelf() && off->Parent()) off = off->Parent().Get();
        return {{}, "'" + off->Name() + "' is not active"};
    }
    const auto* rectangle = dynamic_cast<const Rectangle*>(object.GetTransform().Get());
    const auto canvas = rectangle ? rectangle->GetCanvas() : nullptr;
    if (rectangle && !canvas) return {{}, "there is no canvas around it"};
    Rect area;
    if (rectangle) {
        const SeenPart seen(object, *rectangle, canvas->GetCamera());
        if (!seen.hindrance.empty()) return {{}, seen.hindrance};
        area = seen.area;
    } else if (!object.GetComponentInChildren<Renderer>()) {
        return {{}, "there is nothing to be seen of it"};
    } else {  // a thing in the scene, behind all canvases
        const Vector2 point = OnScreen(object.GetTransform()->Position(), Camera::Main());
        area = {point.x, point.y, 0, 0};
    }
    const auto place = _order.find(&object);
    const int order = place == _order.end() ? -1 : place->second;
    for (const auto& cover : _covers) {
        if (cover.order <= order || cover.object->IsChildOf(object)) continue;
        const Rect hidden = Common(area, cover.area);
        const bool isHidden = hidden.width >= area.width * 0.95f && hidden.height >= area.height * 0.95f;
        if (isHidden) return {{}, "'" + cover.object->Name() + "' hides it"};
    }
    return {area.Center(), {}};
}

Ptr<SceneObject> Screenful::FindAnywhere(const Wish& isWanted, bool includeInactive) {
    const auto& scenes = EngineScene::All();
    for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) {
        if (auto found = FindBelow((*scene)->Roots(), isWanted, includeInactive)) return found;
    }
    return nullptr;
}

std::string TextOn(const SceneObject& object) {
    const auto* rectangle = dynamic_cast<const Rectangle*>(object.GetTransform().Get());
    const auto* graphic = rectangle ? rectangle->parts.graphic : nullptr;
    if (!graphic) return {};
    if (typeid(*graphic) != typeid(Label)) {
        const auto* drawn = dynamic_cast<const IShownText*>(graphic);
        return drawn ? drawn->ShownText() : std::string();
    }
    const auto* label = static_cast<const Label*>(graphic);
    if (!label->IsEnabled()) return {};
    if (!label->Format().isRich || label->Text().find('<') == std::string::npos) return label->Text();
    std::string text;
    for (const auto& letter : ReadRichText(label->Text(), 1, FontStyle::Normal)) {
        if (!letter.isPicture) text += ToUtf8(letter.character);
    }
    return text;
}

}  // namespace test
