#include "engine/graphics/picture.h"
#include "tests/support/scene_test.h"
#include <turbojpeg.h>

namespace Korvastel::PictureTest {

const std::vector<Color32> pixels{{255, 0, 0}, {0, 255, 0, 0}, {0, 0, 255, 128}, {1, 2, 3}, {4, 5, 6}, {7, 8, 9}};

TEST(Picture, KeepsItsPixelsInAFile) {
    std::string png = Picture::EncodePng(2, 3, pixels);
    Resources::AddFile("Flag.repeat.png", png);
    auto* texture = Resources::Load<Texture>("Flag");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->pixels(), pixels);
    EXPECT_EQ(texture->wrap, Texture::Wrap::Repeat);
    EXPECT_EQ(Resources::Load<Sprite>("Flag")->size(), Vector2(2, 3));

    Resources::AddFile("Pole.asset.json", R"({"class":"Sprite","texture":"Flag","rect":[1,0,1,3],"pixelsPerUnit":1})");
    Resources::AddFile("Whole.asset.json", R"({"class":"Sprite","texture":"Flag"})");
    EXPECT_EQ(Resources::Load<Sprite>("Pole")->uv(), Rect(0.5f, 0, 0.5f, 1));
    EXPECT_EQ(Resources::Load<Sprite>("Whole")->size(), Vector2(2, 3));
}

TEST(Picture, ReadsJpeg) {
    std::vector<Color32> halves(16 * 16, {250, 250, 250});
    std::fill_n(halves.begin(), 128, Color32(10, 10, 10)); // the lower half
    unsigned char* data = nullptr;
    unsigned long size = 0;
    auto* encoder = tjInitCompress();
    tjCompress2(encoder, reinterpret_cast<unsigned char*>(halves.data()), 16, 0, 16, TJPF_RGBA, &data, &size, TJSAMP_444, 95,
                TJFLAG_BOTTOMUP);
    auto texture = Picture::Decode({reinterpret_cast<char*>(data), size});
    tjFree(data);
    tjDestroy(encoder);
    ASSERT_TRUE(texture);
    EXPECT_NEAR(texture->pixels()[0].r, 10, 4);
    EXPECT_NEAR(texture->pixels()[255].g, 250, 4);
    EXPECT_EQ(texture->pixels()[255].a, 255);
}

TEST(Picture, SaysWhyBytesAreNone) {
    std::string png = Picture::EncodePng(2, 3, pixels), huge = png;
    huge[17] = huge[21] = 0x7F; // sides of millions of pixels
    for (auto& bytes : {std::string(), std::string("<html>"), png.substr(0, 40), huge, std::string("\xFF\xD8\xFF")}) {
        std::string reason;
        EXPECT_FALSE(Picture::Decode(bytes, &reason));
        EXPECT_FALSE(reason.empty());
    }
}

TEST(Picture, IsUnpackedWhenItIsNeededOrInTheBackground) {
    std::string png = Picture::EncodePng(2, 3, pixels), damaged = png;
    damaged.replace(damaged.size() - 30, 10, 10, 'x');
    Resources::AddFile("Flag.png", png);
    Resources::AddFile("Rag.png", damaged);
    Texture* flag = nullptr;
    Resources::LoadLater("Flag", [&](const std::vector<ObjectPtr>& assets) { flag = Cast<Texture>(*assets[0]); });
    Korvastel::Test::Frames();
    ASSERT_TRUE(flag);
    EXPECT_EQ(flag->pixels(), pixels);
    auto* rag = Resources::Load<Texture>("Rag"); // its size can be read
    EXPECT_EQ(rag->size(), Vector2(2, 3));
    Log::Capture log;
    EXPECT_EQ(rag->pixels()[0], Texture::Missing().pixels()[0]);
    EXPECT_EQ(log.text(), "The picture Rag is damaged; a loud pattern stands in.\n");
}

} // namespace Korvastel::PictureTest
