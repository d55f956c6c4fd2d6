#pragma once

#include <vector>

#include "platform/draw/Painter.h"
#include "platform/math/Matrix4x4.h"
#include "platform/record/Enum.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {

class Camera;

// An overlay lies over the whole picture, and its space counts in pixels. One of a camera stands before it
// and fills its view, one of the world stands in the scene.
ENUM(CanvasKind, Overlay, Camera, World);

// Draws the graphics below it, the later ones over the earlier. A canvas inside another one is drawn with it,
// unless it has an order of its own.
class Canvas final : public Component {
public:
    static const std::vector<Canvas*>& All();  // those that are on
    // Adds the canvases that are drawn by themselves, from the backmost to the foremost.
    static void CollectInDrawingOrder(std::vector<Canvas*>& canvases);
    static void ForceUpdateAll();  // sizes and layouts, as they will be drawn
    // Of what was hit. What is flat and has no layer of its own lies on that of its canvas.
    static int LayerOf(const SceneObject& object);
    static Ptr<Canvas> Create(std::string name, Ptr<SceneObject> parent = nullptr);

    Ptr<Rectangle> GetRectangle() const { return RectangleOf(*this); }
    bool IsRoot() const;  // no canvas is around it
    // While layouts are placed and graphics drawn: what changes now must be made anew at once.
    static bool IsRebuilding();

    CanvasKind Kind() const { return _kind; }
    void SetKind(CanvasKind kind);
    Ptr<Camera> GetCamera() const;  // that sees it; none for an overlay
    void SetCamera(Ptr<Camera> camera) { _camera = std::move(camera); }

    int SortingOrder() const { return _sortingOrder; }  // higher ones lie in front
    void SetSortingOrder(int order) { _sortingOrder = order; }
    bool HasOwnOrder() const { return _hasOwnOrder; }
    void SetOwnOrder(bool own) { _hasOwnOrder = own; }

    float ScaleFactor() const { return _scaleFactor; }  // pixels for one unit

    // From the world to the pixels of a picture with the given size, y down.
    Matrix4x4 WorldToPixels(const Camera* camera, Vector2 pictureSize) const;
    void Draw(Painter& painter, const Matrix4x4& worldToPixels);
    // The touchable graphics at a pixel, the backmost first.
    void CollectHits(const Matrix4x4& worldToPixels, Vector2 pixel, std::vector<Graphic*>& hits) const;
    bool IsSeenBy(const Camera* camera) const;  // none stands for the screen itself

    void Fit();  // takes the size and place that its kind asks for

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Serialized<CanvasKind> _kind{"kind"};
    Serialized<float> _planeDistance{"planeDistance", 100.0f};
    Serialized<int> _sortingOrder{"sortingOrder"};
    Serialized<bool> _hasOwnOrder{"ownOrder"};
    Serialized<Camera> _camera{"camera", Optional};
    float _scaleFactor = 1;
};

// Of the reference resolution, the screen shows at least all (Expand), at most all (Shrink), or the width or
// height.
ENUM(ScreenMatch, Expand, Shrink, Width, Height);

// Gives a root canvas the same number of units on every screen, whatever its pixels.
class CanvasScaler final : public Component {
public:
    Vector2 ReferenceResolution() const { return _referenceResolution; }
    void SetReferenceResolution(Vector2 resolution);
    ScreenMatch Match() const { return _match; }
    void SetMatch(ScreenMatch match);

    float FactorFor(Vector2 screen) const;

private:
    Serialized<Vector2> _referenceResolution{"referenceResolution", Vector2{1280, 720}};
    Serialized<ScreenMatch> _match{"match"};
};

// Told when a group around its object may have changed what it allows.
struct ICanvasGroupListener {
    virtual ~ICanvasGroupListener() = default;
    virtual void OnCanvasGroupChanged() = 0;
};

// Holds for everything below it.
class CanvasGroup final : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = Maths::Clamp01(alpha); }
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    bool BlocksTouches() const { return _blocksTouches; }  // else they go through to what lies behind
    void SetBlocksTouches(bool blocks) { _blocksTouches = blocks; }
    bool IgnoresOuterGroups() const { return _ignoresOuterGroups; }
    void SetIgnoresOuterGroups(bool ignores);

    // What all groups around an object come to.
    static bool AllowsInteraction(const SceneObject& object);
    // The groups around the object are others now, or allow something else.
    static void TellListeners(const SceneObject& object);

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsSilent() const { return _isInteractable && !_ignoresOuterGroups; }  // nothing changes by it

    Serialized<float> _alpha{"alpha", 1.0f};
    Serialized<bool> _isInteractable{"interactable", true};
    Serialized<bool> _blocksTouches{"blocksTouches", true};
    Serialized<bool> _ignoresOuterGroups{"ignoresOuterGroups"};
};

// Cuts what lies below it: at its rectangle, or by the shape of the graphic on its object.
class Mask final : public Component {
public:
    bool UsesGraphic() const { return _usesGraphic; }
    void SetUsesGraphic(bool uses) { _usesGraphic = uses; }
    bool ShowsGraphic() const { return _showsGraphic; }
    void SetShowsGraphic(bool shows) { _showsGraphic = shows; }

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override { RectangleOf(*this)->parts.mask = this; }
    void OnDisabled() override { RectangleOf(*this)->parts.mask = nullptr; }

private:
    Serialized<bool> _usesGraphic{"usesGraphic"};
    Serialized<bool> _showsGraphic{"showsGraphic", true};
};

}  // namespace platform
