#include "platform/widget/WebView.h"

#include "platform/ui/Label.h"
#include "server/host/RawHost.h"
#include "tests/ui/UIStage.h"
#include "ui/common/WebViewComponent.h"

namespace game::ui {
namespace {

class Listener final : public Object, public Implements<IWebViewDelegate> {
public:
    void OnJs(const std::string& message) override { told += message + ";"; }
    void OnError(const std::string&) override { told += "error;"; }
    void OnLoaded(const std::string&) override { told += "loaded;"; }
    std::string told;
};

class WebPage : public UIStage {
protected:
    WebPage() {
        const auto place = SceneObject::CreateInactive("Page", MakePlace("Around"));
        RectangleOf(*place)->Stretch();
        view = place->AddComponent<WebView>();
        page = place->AddComponent<WebViewComponent>();
        auto* member = page->FirstMember();
        while (member->Kind() != MemberKind::Serialized) member = member->Next();
        static_cast<SerializedField*>(member)->SetReferences({view});
        place->SetActive(true);
        page->WebViewDelegate = Ptr<Listener>(listener);
        page->Setup();
    }
    Ref<Listener> listener = New<Listener>();
    Ptr<WebView> view;
    Ptr<WebViewComponent> page;
};

}  // namespace

TEST_F(WebPage, IsSeenOnlyWhileNothingAroundFades) {
    const auto group = page->GetSceneObject()->Parent()->AddComponent<CanvasGroup>();
    group->SetAlpha(0.5f);
    page->Load({WebDataTypes::Html, "&lt;p&gt;Fair &amp;amp; calm&lt;/p&gt;"}, true);
    EXPECT_EQ(listener->told, "ua=WebView;loaded;");
    player.Wait(0.5f);
    EXPECT_FALSE(view->IsVisible());
    group->SetAlpha(1);
    player.Wait(0.5f);
    EXPECT_TRUE(view->IsVisible());
    EXPECT_TRUE(player.Sees("Fair & calm"));

    page->SetVisibility(false);
    page->SetVisibility(true);
    page->SetVisibility(false);
    player.Wait(0.5f);
    EXPECT_FALSE(view->IsVisible()) << "the latest call wins";
}

TEST_F(WebPage, AHeadingThatStandsBesideItIsNotToldTwice) {
    const std::string storm = "<h1>Storm</h1><p>Stay in.</p>";
    page->LeaveOutHeading("News");
    page->Load({WebDataTypes::Html, storm});
    EXPECT_TRUE(player.WaitToSee("Storm"));
    page->LeaveOutHeading("Storm");
    page->Load({WebDataTypes::Html, storm});
    EXPECT_TRUE(player.WaitToSee("Stay in."));
    EXPECT_FALSE(player.Sees("Storm"));
    page->Load({WebDataTypes::Html, "<h1>Storm</h1>"});
    EXPECT_TRUE(listener->told.ends_with("loaded;"));
}

TEST_F(WebPage, WhatIsNoWebAddressIsRefused) {
    page->Load({WebDataTypes::Url, "file:///etc/passwd"});
    player.Wait(0.1f);
    EXPECT_EQ(listener->told, "error;");
}

TEST_F(WebPage, APageThatDoesNotComeSaysWhy) {
    page->Load({WebDataTypes::Url, "http://127.0.0.1:1/"});
    player.WaitFor(
        "an end", [this] { return listener->told.ends_with("loaded;"); }, 600);
    EXPECT_TRUE(listener->told.starts_with("error;"));
    EXPECT_TRUE(player.WaitToSee("Cannot connect"));
}

TEST_F(WebPage, APageWhosePictureLiesNowhereIsStillRead) {
    const server::RawHost host("HTTP/1.0 200 OK\r\n\r\n<img src=\"http://a b/\"><p>Fair winds</p>");
    page->Load({WebDataTypes::Url, host.Url()});
    EXPECT_TRUE(player.WaitToSee("Fair winds"));
    EXPECT_TRUE(listener->told.ends_with("loaded;"));
}

// Laying out megabytes would stop the game for a minute.
TEST_F(WebPage, APageWithoutAnEndIsShownAsFarAsAnybodyReads) {
    const server::RawHost host("HTTP/1.0 200 OK\r\n\r\nFair winds" + std::string(1 << 20, '.'));
    page->Load({WebDataTypes::Url, host.Url()});
    ASSERT_TRUE(player.WaitToSee("Fair winds"));
    for (const auto& label : FindAll<Label>()) EXPECT_LT(label->Text().size(), 1 << 17);
}

TEST(WebText, ShowsWhatAPersonReads) {
    EXPECT_EQ(
        TextOfHtml("<html><title>T</title><style>p{}</style><body><h1>Storm</h1> <p>a  &lt;b&gt;<br/>c"),
        "Storm\na <b>\nc");
    EXPECT_EQ(TextOfHtml("<unfinished"), "");
    EXPECT_EQ(TextOfHtml("a<script>write('<b>x</b>')</SCRIPT><!-- <b> -->b"), "ab");
    EXPECT_EQ(WebViewComponent::UnescapeHTML("&lt;p&gt;&amp;lt;"), "<p><");
}

}  // namespace game::ui
