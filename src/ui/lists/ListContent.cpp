/*
 * Prepares what a list needs to place its cells itself: a content to scroll, an original to copy
 * cells from and a timed movement of the content. The original is measured on a live sample first.
 * A scroll is begun with Start and then driven by the caller through Step.
 */
#include "ui/lists/ListContent.h"

#include <deque>

#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Layout.h"
#include "platform/widget/ScrollArea.h"

namespace game::ui {

const std::string& TemplateAddressOf(const Type& type) {
    // A deque leaves its elements in place as it grows, so references returned earlier stay valid.
    static std::deque<platform::TemplateInfo> plain;
    for (const auto* info : platform::TemplateInfo::All()) {
        if (&info->MainType() == &type) return info->Address();
    }
    return plain.emplace_back("UI/Plain/" + std::string(type.Name()), type).Address();
}

Ptr<Rectangle> PrepareListContent(ScrollArea& area) {
    if (const auto content = area.Content()) return content;
    // Both directions or neither count as vertical. The content then spans the top edge, or the
    // left edge when horizontal, and has no length yet along the scroll direction.
    const bool isHorizontal = area.IsHorizontal() && !area.IsVertical();
    area.SetDirections(isHorizontal, !isHorizontal);
    const auto content = RectangleOf(*SceneObject::Create("Content", area.GetSceneObject()));
    content->SetAnchors({0, isHorizontal ? 0.0f : 1.0f}, {isHorizontal ? 0.0f : 1.0f, 1});
    content->SetPivot({isHorizontal ? 0 : 0.5f, isHorizontal ? 0.5f : 1});
    content->SetOffsets({}, {});
    area.SetContent(content);
    return content;
}

CellOriginal MakeCellOriginal(const Type& cellType, const Ptr<SceneObject>& list,
                              const Ptr<Rectangle>& content) {
    const auto& address = TemplateAddressOf(cellType);
    // The layout of a running one says how large it has to be.
    const auto sample = Instantiate(address, content->GetSceneObject());
    const auto rectangle = RectangleOf(*sample);
    Layout::RebuildNow(*rectangle);
    const Vector2 size = rectangle->Size();
    DestroyNow(sample);

    const auto original = Instantiate(address, list, false);
    const auto fitter = original->GetComponent<ContentSizeFitter>();
    // Noted before the fitter is removed, which would otherwise keep setting the size itself.
    const bool isFitted = static_cast<bool>(fitter);
    DestroyNow(fitter);
    RectangleOf(*original)->SetSize(size);
    return {original, isFitted};
}

void ContentScroll::Start(const Ptr<Rectangle>& content, Vector2 target, float seconds) {
    // Counting the current frame makes the first step move already. For 1 second at 0.25 a frame,
    // three steps reach 0.25, 0.5 and 0.75 of the way, and the fourth returns the target.
    _way = Way{content->AnchoredPosition(), target, Time::Delta(), seconds};
}

std::optional<Vector2> ContentScroll::Step(const Ptr<Rectangle>& content) {
    // Only valid while IsRunning.
    auto& way = *_way;
    if (way.elapsed >= way.seconds) {
        // Copied because Stop destroys the way. A duration of zero ends here too, before the
        // division below.
        const Vector2 target = way.target;
        Stop();
        return target;
    }
    content->SetAnchoredPosition(Vector2::Lerp(way.start, way.target, way.elapsed / way.seconds));
    way.elapsed += Time::Delta();
    return std::nullopt;
}

}  // namespace game::ui
