#include "engine/graphics/picture.h"
#include "framework/content/database/db_list.h"
#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "game/app/pictures/url_texture_download_queue.h"
#include "tests/support/content.h"
#include "tests/support/loopback_server.h"
#include "tests/support/scene_test.h"
#include <atomic>

namespace Korvastel::KX::Pictures {

using Test::AddItem;
using Test::FramesUntil;
using Test::LoopbackServer;
using Connection = LoopbackServer::Connection;

namespace {

std::string Png(int width) { return Picture::EncodePng(width, 1, std::vector<Color32>(static_cast<size_t>(width))); }

// What a screen shows: the picture of an offer, which changes.
class Offer : public Binding::DataSource {
public:
    IPictureSource* picture() const { return source.get(); }
    std::shared_ptr<IPictureSource> source;
};
KORVASTEL_TYPE(Offer, "Test") { type.Property("picture", &Offer::picture); }

} // namespace

TEST(PictureSources, FetchesEachOnceAndFewAtATime) {
    std::atomic<int> open = 0, mostOpen = 0;
    LoopbackServer server([&](const LoopbackServer::Request& request, Connection& connection) {
        int now = ++open;
        for (int most = mostOpen; now > most && !mostOpen.compare_exchange_weak(most, now);) {}
        connection.Wait(0.02);
        --open;
        if (request.path == "/broken") connection.Reply(200, Png(3).substr(0, 40));
        else connection.Reply(200, Png(std::atoi(request.path.c_str() + 1)));
    });
    auto queue = Make<UrlTextureDownloadQueue>();
    queue->maxParallelDownloads = 2;
    std::vector<int> widths;
    auto arrived = [&](const std::shared_ptr<Texture>& texture) { widths.push_back(texture ? texture->width() : 0); };
    for (auto* path : {"5", "5", "broken", "6", "7", "5"}) queue->RequestTexture(server.url() + path, arrived);
    ASSERT_TRUE(FramesUntil([&] { return widths.size() == 6; }));
    EXPECT_EQ(std::count(widths.begin(), widths.end(), 5), 3);
    EXPECT_EQ(mostOpen, 2);
    EXPECT_EQ(server.requests().size(), 4u);

    widths.clear();
    queue->RequestTexture(server.url() + "6", arrived);
    queue->RequestTexture(server.url() + "broken", arrived);
    EXPECT_EQ(widths, (std::vector<int>{6, 0})); // at once
    Log::Capture log;
    queue->RequestTexture("", arrived);
    EXPECT_EQ(widths.size(), 3u);
    EXPECT_TRUE(log.Contains("Can't download image with empty url"));
}

TEST(PictureSources, ShowsThePictureOfTheNewestSource) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) {
        connection.Wait(0.05);
        connection.Reply(200, Png(9));
    });
    AddItem("Icon", R"({"class":"DBItem"})");
    Resources::AddFile("Icon@Texture.asset.json", R"({"class":"TextureInfo","texture":"Hat"})");
    Resources::AddFile("Hat.png", Png(4));
    Resources::AddFile("Shop.template.json", R"({"components":[{"class":"Offer"},
        {"class":"DataTranslatorPictureSource","_sourceProperty":".:Offer.picture"}]})");
    auto& shop = SceneObject::Copy(*Resources::Load<SceneObject>("Shop"));
    auto& offer = *shop.Get<Offer>();
    auto& translator = *shop.Get<Binding::DataTranslator>();
    auto ready = Delegates::PropertyDelegate::Create(translator, "ready");
    auto texture = Delegates::PropertyDelegate::Create(translator, "texture");
    ASSERT_TRUE(ready.Initialize<bool>() && texture.Initialize<Texture*>());
    auto show = [&](std::shared_ptr<IPictureSource> source) {
        offer.source = std::move(source);
        offer.MarkAsChanged();
    };
    show(Make<UrlPictureSource>(server.url()));
    EXPECT_FALSE(ready.GetValue<bool>());
    ASSERT_TRUE(FramesUntil([&] { return ready.GetValue<bool>(); }));
    EXPECT_EQ(texture.GetValue<Texture*>()->width(), 9);

    show(Make<UrlPictureSource>(server.url() + "other"));
    EXPECT_EQ(texture.GetValue<Texture*>(), nullptr);
    show(Make<DBPictureSource>(DB::DBList::GetItem("Icon"), "Texture")); // while the other is on its way
    EXPECT_TRUE(ready.GetValue<bool>());
    bool arrived = false;
    UrlPictureSource(server.url() + "other").GetPicture([&](const std::shared_ptr<Texture>&) { arrived = true; });
    ASSERT_TRUE(FramesUntil([&] { return arrived; }));
    EXPECT_EQ(texture.GetValue<Texture*>()->width(), 4);
    show(nullptr); // the last owner of the one before lets go of it
    EXPECT_FALSE(ready.GetValue<bool>());
    EXPECT_EQ(texture.GetValue<Texture*>(), nullptr);
}

} // namespace Korvastel::KX::Pictures
