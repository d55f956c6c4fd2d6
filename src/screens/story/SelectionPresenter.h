#pragma once

#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/task/CompletionSource.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace game::ui {
class UIButton;
}

namespace game::screens {

// Lets the player choose how a story goes on. It waits as long as he does.
class SelectionPresenter final : public Implements<Component, script::ISelectionPresenter> {
public:
    void AddOption(script::SelectOption option) override { _options.push_back(std::move(option)); }
    Task<script::SelectOption> ShowOptions() override;  // without any, the answer is an empty one

private:
    void SetViewModels();
    void OnOptionSelect(script::SelectOption option);
    Task<> Answer(script::SelectOption option);
    Task<bool> ChangeAlpha(float alpha, float duration);

    Serialized<SceneObject> _selectionView{"selectionView"};
    Serialized<SceneObject> _layout{"layout"};  // in which the answers lie
    Serialized<ui::UIButton> _selectionElementViewTemplate{"selectionElementViewTemplate"};
    std::vector<script::SelectOption> _options;  // since the last choice
    CompletionSource<script::SelectOption> _chosen{nullptr};
};

}  // namespace game::screens
