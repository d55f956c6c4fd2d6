/*
 * Checks that assets loaded under one address share one reference, and that disposing the
 * collection frees assets which hold one another. Each test makes its own collection, passes it a
 * loader and awaits the task that Get returns.
 */
#include "assets/loader/LoadedAssets.h"

#include <gtest/gtest.h>

#include "platform/task/Waits.h"
#include "tests/support/Frames.h"

namespace game::assets {
namespace {

// Yields before its first report, so the load is still open when a second request for the same
// address arrives.
Task<Ref<Object>> LoadSlowly(LoadProgress report) {
    co_await wait::Yield();
    report(0.5f);
    co_return New<Object>();
}

Ref<LoadedAssets> MakeAssets() {
    return New<LoadedAssets>([](const std::string&) {}, " was let go.");
}

TEST(LoadedAssets, AListenerMayAskAgainOrFailWithoutHarmToTheLoad) {
    const auto assets = MakeAssets();
    Task<AssetReferenceRef> again;
    const auto first =
        assets->Get(DescribedType<Object>(), "a", LoadSlowly,
                    [&](float fraction) {
                        // The second request is made from inside the first one's report, and the
                        // throw follows at every report. Both requests must still end with the
                        // same reference.
                        if (fraction == 0)
                            again = assets->Get(DescribedType<Object>(), "a", LoadSlowly, nullptr, {});
                        throw InvalidOperationException("The screen is gone");
                    },
                    {});
    const auto reference = ::test::Await(first);
    ASSERT_TRUE(reference);
    EXPECT_EQ(::test::Await(again), reference);
}

struct Model final : Object {
    explicit Model(AssetReferenceRef texture) : texture(std::move(texture)) {}
    AssetHolder texture;
};

TEST(LoadedAssets, EndWithAssetsThatHoldOthers) {
    const auto assets = MakeAssets();
    const auto texture =
        ::test::Await(assets->Get(DescribedType<Object>(), "texture", LoadSlowly, nullptr, {}));
    const auto loadModel = [texture](LoadProgress) {
        return Task<Ref<Object>>::FromResult(New<Model>(texture));
    };
    // Disposing the only holder of the model does not free its texture at once: the count stays 1
    // until the collection itself is disposed.
    AssetHolder(::test::Await(assets->Get(DescribedType<Object>(), "model", loadModel, nullptr, {})))
        .Dispose();
    EXPECT_EQ(texture->ReferenceCount(), 1);
    assets->Dispose();
    EXPECT_EQ(texture->ReferenceCount(), 0);
}

}  // namespace
}  // namespace game::assets
