#include "ambience/magic/CharacterColorChange.h"
#include "ambience/magic/CharactersSnoring.h"
#include "ambience/magic/MagicFixture.h"
#include "lighting/FlatLightStatic.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class TanningTest : public MagicFixture {
protected:
    static Color SkinOf(const CharacterController& person) { return GetDayColor(*person.Head()); }
};

TEST_F(TanningTest, AChairMakesPeopleBrownForAWhile) {
    auto& station = Part<CharacterColorChange>(SpawnGadget("tanning-place", {0, 1}));
    Socket& chair = *station.socket;
    const auto shade = [&] { return GetDayColor(*station.colorSprite); };
    const Color first = shade();
    station.IncrementColorIndex();
    station.SetupCharacter();
    EXPECT_EQ(shade(), first) << "nobody is there";

    auto& leo = Spawn("leo", {3, 1});
    ASSERT_TRUE(Put(leo, chair));
    std::vector<Color> shades;
    do {
        shades.push_back(shade());
        EXPECT_LE(CharacterColorChange::GetColorDifference(shade(), leo.skinColor), 0);
        station.IncrementColorIndex();
    } while (shade() != shades[0] && shades.size() < 20);
    ASSERT_GT(shades.size(), 1u);
    station.DecrementColorIndex();
    EXPECT_EQ(shade(), shades.back());

    station.colorResetTime = 5;
    station.SetupCharacter();
    world.Run(1);
    EXPECT_EQ(SkinOf(leo), leo.skinColor);
    world.Run(1);
    EXPECT_EQ(SkinOf(leo), shades.back());
    world.Run(3);
    station.SetupCharacter();  // begins anew
    world.Run(4);
    EXPECT_EQ(SkinOf(leo), shades.back());
    world.Run(3);
    EXPECT_EQ(SkinOf(leo), leo.skinColor);

    station.SetupCharacter();
    world.Run(2);
    EXPECT_NE(SkinOf(leo), leo.skinColor);
    BringEverythingToRest();
    EXPECT_EQ(SkinOf(leo), leo.skinColor);
    world.Run(2);
    EXPECT_EQ(SkinOf(leo), leo.skinColor);
}

TEST_F(TanningTest, ACupOnTheChairHasNoShades) {
    auto& station = Part<CharacterColorChange>(SpawnGadget("tanning-place", {0, 1}));
    auto& tag = *Resources::Get().Load<SocketTag>("SHELF");
    station.socket->tags.push_back(&tag);
    ASSERT_TRUE(Put(Spawn<Draggable>("cup-sun", {3, 1}), *station.socket));
    station.IncrementColorIndex();
    station.DecrementColorIndex();
    station.SetupCharacter();
}

TEST_F(TanningTest, TheDarkestSkinGetsTheOnlyShadeThatIsLeft) {
    auto& station = world.Spawn<CharacterColorChange>("station");
    station.colorSprite = &world.Spawn<SpriteRenderer>("shade");
    station.colorsBlack = {{0.5f, 0.5f, 0.5f, 1}};
    station.SetupColors(true, {0.1f, 0.1f, 0.1f, 1});
    EXPECT_EQ(station.colorSprite->GetColor(), Color(0.6784f, 0.3528f, 0.1568f, 1));
    station.SetupColors(true, {0.5f, 0.5f, 0.5f, 1});
    EXPECT_EQ(station.colorSprite->GetColor(), station.colorsBlack[0]) << "no brighter than the skin";
}

TEST_F(TanningTest, WhoLiesInTheHammockSnoresInTheOwnVoice) {
    auto& snoring = Part<CharactersSnoring>(SpawnGadget("hammock", {0, 1}));
    Socket& place = *snoring.GetComponent<Socket>();
    world.Run(0.5f);
    const auto heard = [&] {
        std::string clip;
        for (const AudioSource* source : Object::FindEverywhere<AudioSource>())
            if (source->IsPlaying() && source->GetClip() && source->GetClip()->GetName().starts_with("snore"))
                clip = source->GetClip()->GetName();
        return clip;
    };
    const std::pair<const char*, const Ref<AudioClip>&> sleepers[] = {{"ben", snoring.adultMaleClip},
                                                                      {"leo", snoring.malesClip},
                                                                      {"zoe", snoring.femalesClip},
                                                                      {"finn", snoring.babyClip}};
    for (const auto& [name, voice] : sleepers) {
        auto& person = Spawn(name, {4, 1});
        ASSERT_TRUE(Put(person, place)) << name;
        std::string clip;
        for (int i = 0; i < 120 && clip.empty(); ++i) {
            world.Run(0.5f);
            clip = heard();
        }
        EXPECT_EQ(clip, voice->GetName()) << name;
        ASSERT_TRUE(place.TryToRemoveAll(false, false));
        EXPECT_EQ(heard(), "") << name;
        Object::DestroyNow(&person.GetGameObject());
    }
}
