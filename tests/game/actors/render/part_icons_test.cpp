#include "framework/content/database/db_list.h"
#include "framework/core/jobs/async_job_utils.h"
#include "game/actors/render/awaiting_request_queue.h"
#include "game/actors/render/character_part_renderer.h"
#include "tests/support/content.h"
#include "tests/support/drawn_test.h"

namespace Korvastel::KX::Characters {

using Korvastel::Test::AddItem, Korvastel::Test::Frames;
using Mode = CharacterPartRenderer::IconMode;

class PartIcons : public Korvastel::Test::Drawn {
protected:
    PartIcons() {
        Resources::AddFile("Block.asset.json", R"({"class":"BoxMesh"})");
        Resources::AddFile("Plain.asset.json", R"({"class":"Material","blend":"Opaque"})");
        for (int i = 0; i < 18; ++i) {
            auto name = Format("Part{0}", i);
            AddItem(name, R"({"class":"CharacterCommonPartInfo"})");
            Resources::AddFile(name + "@Settings.asset.json", R"({"class":"CharacterPartSettings","iconOffsets":{"cameraPosition":[0,0,-3],"cameraRotation":[0,90,0]}})");
            Resources::AddFile(name + "@Template.template.json", Format(R"({{"name":"Part","children":[
                {{"name":"Block","components":[{{"class":"MeshRenderer","mesh":"Block","materials":["Plain"],"color":"{0}"}}]}}]}})", i ? "00FF00" : "FF0000"));
        }
        AddItem("Nothing", R"({"class":"CharacterCommonPartInfo"})");
        MakeObject(R"({"name":"Queue","components":[{"class":"AwaitingRequestQueue"}]})");
        renderer = &MakeObject(R"({"name":"Icons","components":[{"class":"CharacterPartRenderer","_pivot":"./Pivot","_camera":"./Camera","_light":"./Light"}],"children":[
            {"name":"Pivot"},{"name":"Camera","components":[{"class":"Camera","background":"00000000"}]},{"name":"Light","components":[{"class":"Light"}]}]})").Need<CharacterPartRenderer>();
    }
    struct Icon {
        Texture* texture = nullptr;
        Rect uvRect;
        int answers = 0;
    };
    void Ask(const std::string& part, Icon& icon, Mode mode = Mode::Default) {
        renderer->RenderPartIcon(*DB::DBList::GetItem<CharacterPartInfo>(part), mode, [&icon](Texture* texture, const Rect& uvRect) {
            icon = {texture, uvRect, icon.answers + 1};
        });
    }
    Ref<CharacterPartRenderer> renderer;
};

TEST_F(PartIcons, ComeOneInAFrameAndAreMadeOnce) {
    Icon first, second, again, hot;
    Ask("Part0", first);
    Ask("Part1", second);
    Ask("Part1", again);
    EXPECT_EQ(first.answers, 1) << "the first needs no waiting";
    EXPECT_EQ(second.answers, 0);
    Frames(2);
    EXPECT_EQ(second.answers, 1);
    Frames(2);
    EXPECT_EQ(again.uvRect, second.uvRect);
    EXPECT_EQ(second.uvRect, Rect(0.25f, 0, 0.25f, 0.25f));
    Ask("Part1", hot, Mode::HotCache);
    EXPECT_EQ(hot.uvRect, second.uvRect);

    auto& pixels = first.texture->pixels();
    auto at = [&](int x, int y) { return pixels[static_cast<size_t>(y * 1024 + x)]; };
    EXPECT_EQ(at(128, 128), Color32(255, 0, 0));
    EXPECT_EQ(at(256 + 128, 128), Color32(0, 255, 0));
    EXPECT_EQ(at(2, 2), Color32(0, 0, 0, 0));
}

TEST_F(PartIcons, FillOneTextureAfterTheOther) {
    Icon icons[18];
    for (int i = 0; i < 17; ++i) Ask(Format("Part{0}", i), icons[i]);
    Frames(40);
    EXPECT_EQ(icons[15].texture, icons[0].texture);
    EXPECT_NE(icons[16].texture, icons[0].texture);
    EXPECT_EQ(icons[16].uvRect, Rect(0, 0, 0.25f, 0.25f));

    renderer->ClearCache(Mode::Default);
    EXPECT_EQ(renderer->GetRenderGeneration(Mode::Default), 1);
    Ask("Part3", icons[17]);
    EXPECT_EQ(icons[17].texture, icons[16].texture);
    EXPECT_EQ(icons[17].uvRect, Rect(0, 0, 0.25f, 0.25f));
}

TEST_F(PartIcons, ShowAPartAloneWhereItsCharacterWearsIt) {
    const char* block = R"({{"name":"{0}","position":[{1},0,0],"scale":[0.5,0.5,0.5],"components":[{{"class":"MeshRenderer","mesh":"Block","materials":["Plain"],"color":"{2}"}}]}})";
    AddItem("Frog", R"({"class":"CharacterInfo"})");
    Resources::AddFile("Frog@MenuVisual.template.json", R"({"name":"Frog","children":[)" + Format(block, "Body", 0, "00FF00") + R"(,{"name":"Mouth","position":[0.75,0,0]}]})");
    AddItem("Beak", R"({"class":"SpecificCharacterPartInfo","characterInfo":"Frog"})");
    Resources::AddFile("Beak@Settings.asset.json", R"({"class":"CharacterPartSettings","useCharacter":true,"iconOffsets":{"cameraPosition":[0,0,-3]}})");
    Resources::AddFile("Beak@Template.template.json", R"({"name":"Beak","children":[{"name":"Tip","components":[{"class":"CharacterPartComponent","rootName":"Mouth"}],"children":[)" +
                                                          Format(block, "Horn", 0, "FF0000") + "]}]}");
    Icon icon;
    Ask("Beak", icon);
    ASSERT_EQ(icon.answers, 1);
    auto& pixels = icon.texture->pixels();
    EXPECT_EQ(pixels[128 * 1024 + 128], Color32(0, 0, 0, 0)) << "the frog himself";
    EXPECT_EQ(pixels[128 * 1024 + 128 + 55], Color32(255, 0, 0));
}

TEST_F(PartIcons, GoOnAfterOneThatCantBeMade) {
    Icon nothing, next;
    Ask("Nothing", nothing);
    Ask("Part0", next);
    auto& queue = AppComponentRegistry::Get<AwaitingRequestQueue>()->sceneObject();
    queue.SetActive(false); // stops its routine
    queue.SetActive(true);
    Frames(3);
    EXPECT_EQ(nothing.answers, 0);
    EXPECT_EQ(next.answers, 1);
}

} // namespace Korvastel::KX::Characters
