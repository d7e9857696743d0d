#include "engine/app/data_folder.h"
#include "engine/app/preferences.h"
#include "engine/graphics/camera.h"
#include "engine/sound/audio_listener.h"
#include "engine/sound/audio_source.h"
#include "engine/ui/selectable.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/sound/gui_sound.h"
#include "game/app/sound/music.h"
#include "game/app/sound/music_controller.h"
#include "game/app/sound/sfx.h"
#include "game/app/sound/sound_controller.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"
#include "tests/support/test_folder.h"
#include <regex>

namespace Korvastel::KX::Sound {

using Test::AddItem;
using Test::Frames;
using Test::OpenContent;

class AppSound : public testing::Test {
protected:
    AppSound() { DataFolder::Open(_folder.path); }
    AudioClip* Clip(const std::string& name) { // of a second
        auto& clip = _clips.emplace_back(Make<AudioClip>(std::vector<int16_t>(AudioClip::Rate)));
        clip->setName(name);
        return clip.get();
    }
    // What sounds below an object: "clip:volume in hundredths".
    static std::string Playing(const SceneObject& object) {
        std::string playing;
        for (auto* source : object.AllBelow<AudioSource>(Search::All))
            if (source->isPlaying())
                playing += Format("{0}:{1}{2} ", source->clip->name(), RoundToInt(source->volume * 100), source->mute ? "(mute)" : "");
        return playing;
    }
private:
    Korvastel::Test::TestFolder _folder;
    std::vector<std::shared_ptr<AudioClip>> _clips;
};

TEST_F(AppSound, MusicFadesFromOneTrackIntoTheOther) {
    auto& app = MakeObject(R"({"name":"app","components":[{"class":"MusicController","muteKey":"music"}]})");
    auto& music = *app.Get<MusicController>();
    auto *calm = Clip("calm"), *battle = Clip("battle");
    music.PlayMusic(calm, 0.2f);
    Time::setScale(0); // in a paused game too
    Frames(5);
    EXPECT_EQ(Playing(app), "calm:10 ");
    Frames(10);
    EXPECT_EQ(Playing(app), "calm:20 ");
    music.StopMusic();
    music.PlayMusic(battle, 0.5f);
    Frames(5);
    EXPECT_EQ(Playing(app), "calm:10 battle:10 ");
    music.mute().AddTempMute();
    EXPECT_EQ(Playing(app), "calm:10(mute) battle:10(mute) ");
    EXPECT_TRUE(Music::mute()); // what scenes start by themselves obeys the same switch
    Frames(6);
    EXPECT_EQ(Playing(app), "battle:22(mute) ");
    music.PlayMusic(calm, 0.2f);
    Frames();
    music.mute().RemoveTempMute();
    EXPECT_EQ(Playing(app), "calm:2 battle:24 ");
    EXPECT_EQ(app.children().size(), 2u);
    Log::Capture log;
    music.PlayMusic(nullptr, 1);
    EXPECT_EQ(log.text(), "No music clip to play\n");
}

TEST_F(AppSound, APlayersChoiceIsKeptAndATemporaryMuteIsNot) {
    Preferences::SetInt("sounds", 1);
    auto& app = MakeObject(R"({"name":"app","components":[{"class":"SoundController","muteKey":"sounds"}]})");
    auto& screen = MakeObject(R"({"name":"screen","components":[{"class":"ItemModelSoundController"},{"class":"ItemModelAudioMute"}]})");
    auto& controller = *app.Get<SoundController>();
    int changes = 0;
    AppComponentChanges::Subscribe<SoundController>([&] { ++changes; });
    auto get = [](Object& object, const char* property) { return Types::Of(object)->FindProperty(property)->Get(&object); };
    std::vector<Binding::ItemModel*> models;
    screen.GetAll(models);
    auto &ofController = *models[0], &ofMute = *models[1];
    EXPECT_TRUE(get(ofController, "mute").isNone());
    ofController.SetItem(controller.Share());
    ofMute.SetItem(get(ofController, "mute"));
    auto switchMute = [&] { Types::Of(ofMute)->FindMethod("SwithMute", 0)->Call(&ofMute, {}); };

    EXPECT_TRUE(controller.mute().mute());
    switchMute();
    EXPECT_FALSE(controller.mute().mute());
    EXPECT_EQ(Preferences::GetInt("sounds"), 0);
    controller.mute().AddTempMute();
    controller.mute().AddTempMute();
    controller.mute().RemoveTempMute();
    EXPECT_EQ(get(ofMute, "isMute"), Value(true));
    switchMute(); // only unmutes what the player muted
    EXPECT_TRUE(controller.mute().mute());
    EXPECT_EQ(Preferences::GetInt("sounds"), 0);
    controller.mute().ClearTempMute();
    EXPECT_FALSE(controller.mute().mute());
    EXPECT_EQ(changes, 5);
    controller.mute().RemoveTempMute();
    controller.mute().SetMute(false);
    EXPECT_EQ(changes, 5);
}

TEST_F(AppSound, ASchemeTellsWhatATriggerPlays) {
    auto scheme = Make<SfxScheme>();
    scheme->layers = 2;
    scheme->triggers = {{0, "Hit", 0.5f, {Clip("hit")}}, {0, "Die", 1, {Clip("die")}}, {1, "Step", 1, {Clip("step")}},
                        {1, "Silence", 1, {}}, {2, "Lost", 1, {Clip("lost")}}};
    auto armoured = Make<SfxOverrideScheme>();
    armoured->scheme = scheme.get();
    armoured->overrides = {{"Hit", {Clip("clang")}}, {"Unknown", {Clip("unknown")}}};
    {
        Log::Capture log;
        scheme->OnLoaded();
        EXPECT_TRUE(log.Contains("The sound Lost has the layer 2, but there are 2 layers."));
    }
    auto& actor = MakeObject(R"({"name":"actor","components":[{"class":"SfxPlayer"},{"class":"SfxPlayerMute"}]})");
    auto& player = *actor.Get<SfxPlayer>();
    auto play = [&](const char* trigger) {
        Frames(4); // equal sounds leave a pause
        player.SetTrigger(trigger);
        return Playing(actor);
    };
    EXPECT_EQ(play("Hit"), "");
    player.setScheme(scheme.get());
    EXPECT_EQ(play("hit"), "hit:50 ");
    EXPECT_EQ(play("Step"), "hit:50 step:100 ");
    EXPECT_EQ(play("Die"), "die:100 step:100 ");
    for (auto* silent : {"Silence", "Lost", "Unknown"}) EXPECT_EQ(play(silent), "die:100 step:100 ");
    player.setScheme(armoured.get());
    EXPECT_EQ(play("Hit"), "clang:50 step:100 ");
    EXPECT_EQ(play("Unknown"), "clang:50 step:100 ");

    auto& app = MakeObject(R"({"name":"app","components":[{"class":"SoundController","muteKey":"sounds"}]})");
    app.Get<SoundController>()->mute().SetMute(true);
    EXPECT_EQ(play("Die"), "clang:50 step:100 ");
    app.Get<SoundController>()->mute().SetMute(false);
    EXPECT_EQ(play("Die"), "die:100 step:100 ");
    actor.SetActive(false);
    actor.SetActive(true);
    EXPECT_EQ(Playing(actor), "");
    player.setScheme(nullptr);
    Frames();
    EXPECT_TRUE(actor.children().empty());
}

TEST_F(AppSound, EqualSoundsOfACrowdDontAddUp) {
    auto scheme = Make<SfxScheme>();
    scheme->layers = 1;
    scheme->triggers = {{0, "Hit", 1, {Clip("hit"), Clip("thud")}}};
    std::vector<SfxPlayer*> crowd;
    for (int i = 0; i < 10; ++i) {
        crowd.push_back(MakeObject(R"({"name":"actor","components":[{"class":"SfxPlayer"}]})").Get<SfxPlayer>());
        crowd.back()->setScheme(scheme.get());
    }
    auto strike = [&] {
        for (auto* actor : crowd) actor->SetTrigger("Hit");
        return std::ranges::count_if(crowd, [](auto* actor) { return !Playing(actor->sceneObject()).empty(); });
    };
    EXPECT_EQ(strike(), 1);
    EXPECT_EQ(strike(), 1);
    Frames(60);
    EXPECT_EQ(strike(), 1);
}

TEST_F(AppSound, ContentNamesSoundsThatExist) {
    OpenContent();
    auto* sounds = Resources::Load<SfxScheme>("Audio/InterfaceSounds");
    const std::regex named(R"re("SfxButtonClick",\s*"trigger": "([^"]*)")re");
    size_t count = 0;
    for (auto& file : Resources::Files()) {
        std::string text;
        if (!file.ends_with(".json") || !Resources::ReadFile(file, text)) continue;
        for (std::sregex_iterator found(text.begin(), text.end(), named), end; found != end; ++found, ++count)
            EXPECT_TRUE(sounds->GetClip((*found)[1])) << file << ": " << (*found)[1];
    }
    EXPECT_GT(count, 0u);
}

TEST_F(AppSound, EveryButtonOfAShownFormClicks) {
    OpenContent();
    AddItem("Layer", R"({"class":"GUILayerInfo"})");
    AddItem("Form", R"({"class":"GUIFormInfo","layer":"Layer"})");
    Resources::AddFile("Form@Template.template.json", R"({"name":"form","rect":{},"components":[{"class":"GUIForm"}],"children":[
        {"name":"close","rect":{},"components":[{"class":"Button"}]},
        {"name":"own","rect":{},"components":[{"class":"Button"},{"class":"SfxButtonClick","trigger":"Other"}]}]})");
    MakeObject(R"({"name":"ui","components":[{"class":"GUIFormManager"}],"children":[
        {"name":"layer","components":[{"class":"GUIDefaultLayer","layerReference":"Layer","loadTemplateImmediate":true}]}]})");
    auto& app = MakeObject(R"({"name":"app","components":[{"class":"GUISound","scheme":"Audio/InterfaceSounds"}]})");
    auto* formInfo = DB::DBList::GetItem<Forms::IGUIFormInfo>("Form", true);
    for (int i = 0; i < 2; ++i) { // the second time it comes from its pool
        Forms::GUIFormManagerUtils::SimpleOpen(*formInfo, true);
        auto* form = Forms::GUIFormManagerUtils::FindFormInstance(*formInfo);
        ASSERT_TRUE(form);
        auto buttons = form->sceneObject().AllBelow<Button>();
        buttons[1]->Click();
        EXPECT_EQ(Playing(app), "");
        if (i == 0) buttons[0]->clicked.Add([form] { form->Close(); });
        buttons[0]->Click();
        EXPECT_FALSE(form->isOn());
        EXPECT_EQ(Playing(app), "Click:35 ");
        Frames(10);
        EXPECT_EQ(Playing(app), "");
    }
}

TEST_F(AppSound, ASceneWithoutTheAppHasMusicOfItsOwn) {
    auto *first = Clip("first"), *second = Clip("second"), *third = Clip("third");
    auto& music = Music::instance().sceneObject();
    Music::ChangeMusic(first, "room", 0.5f);
    Frames(25);
    EXPECT_EQ(Playing(music), "first:25 ");
    Frames(26);
    Music::ChangeMusic(second, "room", 1);
    EXPECT_EQ(Playing(music), "first:50 ");
    Music::ChangeMusic(second, "hall", 1);
    Frames(25);
    EXPECT_EQ(Playing(music), "second:50 first:25 ");
    Music::setMute(true);
    Frames(51);
    EXPECT_EQ(Playing(music), "second:0 ");
    Music::ChangeMusic(third);
    Frames(51);
    EXPECT_EQ(Playing(music), "third:0 ");
    Music::setMute(false);
    Frames(51);
    EXPECT_EQ(Playing(music), "third:100 ");
    SceneObject::Create("another").Add<Music>();
    Frames();
    EXPECT_EQ(Scenes::FindAll<Music>().size(), 1u);
}

TEST_F(AppSound, SoundsAtPointsShareAFewSources) {
    auto& queue = SfxQueue::instance().sceneObject();
    auto *hit = Clip("hit"), *last = Clip("last");
    SfxQueue::PlayClipAtPoint(hit, {1, 2, 3});
    SfxQueue::PlayClipAtPoint(hit, {});
    SfxQueue::PlayClipAtPoint(nullptr, {});
    ASSERT_EQ(queue.children().size(), 1u);
    EXPECT_EQ(queue.children()[0]->transform().position(), Vector3(1, 2, 3));
    Frames(6);
    SfxQueue::PlayClipAtPoint(hit, {});
    EXPECT_EQ(queue.children().size(), 2u);
    for (int i = 0; i < 18; ++i) SfxQueue::PlayClipAtPoint(Clip("other"), {});
    SfxQueue::PlayClipAtPoint(last, {});
    EXPECT_EQ(queue.children().size(), 20u);
    auto& oldest = *queue.children()[0]->Get<AudioSource>();
    EXPECT_EQ(oldest.clip, last);

    int changes = 0;
    Sfx::changed().Add([&] { ++changes; });
    Sfx::setMute(true);
    Sfx::setMute(true);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(oldest.mute);
    EXPECT_EQ(Preferences::GetInt(Sfx::EnabledKey), 1);
    SfxQueue::PlayClipAtPoint(Clip("unheard"), {});
    SfxUtils::PlayRandomClip(oldest, {hit});
    EXPECT_EQ(oldest.clip, last);
}

TEST_F(AppSound, OneListenerFollowsTheMainCamera) {
    auto& ears = MakeObject(R"({"name":"ears","position":[9,9,9],"components":[{"class":"AudioListener"},{"class":"SingleAudioListener"}]})");
    Frames();
    EXPECT_EQ(ears.transform().position(), Vector3());
    MakeObject(R"({"name":"camera","position":[1,2,3],"components":[{"class":"Camera","isMain":true},{"class":"AudioListener"}]})");
    Frames();
    EXPECT_EQ(ears.transform().position(), Vector3(1, 2, 3));
    EXPECT_EQ(Scenes::FindAll<AudioListener>().size(), 1u);
}

} // namespace Korvastel::KX::Sound
