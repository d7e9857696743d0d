#include "engine/sound/audio_source.h"
#include "game/actors/actors/character_controller.h"
#include "game/app/sound/music_controller.h"
#include "game/battle/session/battle_room.h"
#include "game/run/sound/battle_audio.h"
#include "tests/support/scene_test.h"
#include "tests/support/test_folder.h"

namespace Korvastel::KX::Battle {

using Korvastel::Test::Frames;

static std::shared_ptr<AudioClip> MakeClip(const char* name) { // of a second
    auto clip = Make<AudioClip>(std::vector<int16_t>(AudioClip::Rate, 10'000));
    clip->setName(name);
    return clip;
}

TEST(BattleAudio, ABossHasMusicOfHisOwn) {
    Korvastel::Test::TestFolder folder;
    DataFolder::Open(folder.path);
    auto fight = MakeClip("fight"), great = MakeClip("great");
    auto& app = MakeObject(R"({"name":"app","components":[{"class":"MusicController","muteKey":"music"},{"class":"BattleAudio"}]})");
    auto& audio = *app.Get<Audio::BattleAudio>();
    audio.musicClip = fight.get();
    audio.bossMusicClip = great.get();
    audio.Finish(SceneObject::Create("room").Add<BattleRoom>());
    auto spawn = [&](CharacterCategory category) {
        auto& character = SceneObject::Create("character").Add<BattleCharacterController>();
        character.category = category;
        audio.HandleActorSpawn(character);
    };
    auto heard = [&] {
        Frames(15);
        std::string names;
        for (auto* source : app.AllBelow<AudioSource>())
            if (source->isPlaying()) names += source->clip->name();
        return names;
    };
    spawn(CharacterCategory::Enemy);
    EXPECT_EQ(heard(), "fight");
    spawn(CharacterCategory::Boss);
    EXPECT_EQ(heard(), "great");
    audio.Finish(*Scenes::FindAll<BattleRoom>().front());
    EXPECT_EQ(heard(), "fight");
}

TEST(BattleAudio, EqualSoundsThatBeginTogetherAreHeardOnce) {
    auto hit = MakeClip("hit"), bell = MakeClip("bell");
    auto& object = MakeObject(R"({"name":"audio","components":[{"class":"AudioSource"},{"class":"BattleAudio","audioSource":".:AudioSource"}]})");
    auto& audio = *object.Get<Audio::BattleAudio>();
    auto heard = [&] {
        std::array<float, 4> samples;
        Mixer::Mix(samples.data(), samples.size() / 2);
        return RoundToInt(samples.back() / (10'000.f / 32768) * 10);
    };
    for (int i = 0; i < 30; ++i) audio.PlaySfx({}, hit.get(), 0.5f);
    EXPECT_EQ(heard(), 5);
    audio.PlaySfx({}, bell.get(), 0.2f);
    EXPECT_EQ(heard(), 7);
    Frames(5);
    audio.PlaySfx({}, hit.get(), 0.5f);
    EXPECT_EQ(heard(), 12);
}

} // namespace Korvastel::KX::Battle
