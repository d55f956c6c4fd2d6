#include <gtest/gtest.h>

#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/scene/EngineScene.h"
#include "platform/ui/Label.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/common/RZLocalizeStringEvent.h"

namespace game::ui {
namespace {

void SetEntry(const RZLocalizeStringEvent& event, const char* entry) {
    for (auto* member = event.FirstMember(); member; member = member->Next()) {
        auto& field = static_cast<SerializedField&>(*member);
        if (field.Name() == "entry") *static_cast<std::string*>(field.Value()) = entry;
    }
}

TEST(LocalizeStringEvent, OnlyALayoutsOwnTextIsTranslated) {
    ::test::TemporaryFolder folder;
    ::test::Environment data("GAME_DATA_FOLDER", folder.Path());
    Locales::Select("en");
    ::test::Await(Localization::ReinitializeLocalization({}));
    struct Case {
        const char* entry;
        const char* authored;
        const char* shown;
    };
    for (const auto& [entry, authored, shown] :
         {Case{"element_green", "緑", "Green"}, Case{"element_green", "緑\n", "Green"},
          Case{"element_green", "赤", "赤"}, Case{"", "緑", "緑"}}) {
        const auto object = SceneObject::CreateInactive("Text", nullptr);
        const auto label = object->AddComponent<Label>();
        label->SetText(authored);
        const auto event = object->AddComponent<RZLocalizeStringEvent>();
        SetEntry(*event, entry);
        object->SetActive(true);
        EXPECT_EQ(label->Text(), shown) << authored;
        label->SetText("42");
        FrameLoop::RunFrames(1);
        EXPECT_FALSE(event->IsEnabled());
        EXPECT_EQ(label->Text(), "42");
    }
    EngineScene::EndAll();
}

}  // namespace
}  // namespace game::ui
