/*
 * Plays sounds in a small world and reads back what would be heard, then tests the mixer and the
 * synthesiser by themselves. The tests with the fixture start a source, let the world run for some
 * frames, and look at the list of playing sounds or at the tone that Sounds computes for one of
 * its entries. Volume, switches and time scale are set through free functions, so the tests that
 * change them also set them back. The mixer tests work on recordings with known samples, and the
 * recipe tests read sound descriptions into a book, check it and compute clips from it.
 */
#include "engine/Rooms.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Sounds.h"
#include "engine/audio/Synthesiser.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/render/Camera.h"

#include <chrono>
#include <cmath>
#include <gtest/gtest.h>
#include <thread>

class SoundTest : public testing::Test {
protected:
	// With true, no sound device is opened, and the frames of the world alone move the sounds on.
	// EndAudio has to match each start.
	SoundTest() : world(PROJECT "/content") { StartAudio(world, true); }
	~SoundTest() override { EndAudio(); }
	void RunFor(double seconds) {
		// The small tolerance absorbs rounding: ten steps of 0.05 may add up to slightly less than
		// 0.5, and would then be followed by an eleventh frame.
		for (double time = 0; time < seconds - 1e-6; time += 0.05)
			world.Frame(0.05);
	}
	World world;
};

TEST_F(SoundTest, WithoutADeviceSoundsLastAsLongAsTheyWould) { // "mop" lasts 0.7 s
	const Ref<SoundSource> source = NewObject("Mop")->Add<SoundSource>();
	EXPECT_FALSE(source->IsPlaying());
	source->Play("mop");
	RunFor(0.5);
	EXPECT_TRUE(source->IsPlaying());
	// This second sound begins at 0.5 s and ends at 1.2 s. So at 1.0 s only it keeps the source
	// playing, as the first ended at 0.7 s, and at 1.5 s both are over.
	source->PlayOnce("mop");
	EXPECT_EQ(Sounds::All().playing.size(), 2u);
	RunFor(0.5);
	EXPECT_TRUE(source->IsPlaying());
	RunFor(0.5);
	EXPECT_FALSE(source->IsPlaying());

	// At double pitch the 0.7 s shrink to 0.35 s, so half a second is enough for the end.
	source->pitch = 2;
	source->Play();
	RunFor(0.5);
	EXPECT_FALSE(source->IsPlaying());

	source->loops = true;
	source->Play();
	RunFor(5);
	EXPECT_TRUE(source->IsPlaying());
}

TEST_F(SoundTest, AnInactiveSourceIsSilent) {
	const Ref<SceneObject> object = NewObject("Radio");
	const Ref<SoundSource> source = object->Add<SoundSource>();
	source->loops = source->playsAtStart = true;
	source->sound = {{"trolley"}};
	object->Deactivate();
	// Play has no effect while the object is inactive. Because of playsAtStart, activating the
	// object then starts the sound without another call.
	source->Play();
	EXPECT_FALSE(source->IsPlaying());
	object->Activate();
	EXPECT_TRUE(source->IsPlaying());
	object->Deactivate();
	EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, IsAsLoudAsItIsNear) {
	const Ref<SceneObject> ear = NewObject("Player"), cow = NewObject("Cow");
	ear->Add<Camera>(); // looks along z, with -x to the right
	const Ref<SoundSource> source = cow->Add<SoundSource>();
	source->distance = 20;
	source->Play("mop");
	// Moves the cow and asks for the tone at once. No frame runs in between, so ToneOf must work
	// from the present position.
	const auto hear = [&](Vec3 place) {
		cow->SetPosition(place);
		return Sounds::All().ToneOf(Sounds::All().playing.at(0));
	};
	EXPECT_NEAR(hear({0, 0, 1}).left, 1, 0.01f);
	EXPECT_NEAR(hear({0, 0, 1}).right, 1, 0.01f);
	EXPECT_LT(hear({0, 0, 12}).left, 0.5f);
	EXPECT_GT(hear({0, 0, 12}).left, 0.05f);
	// Silence is exact beyond the distance of 20, while at 12 the sound is merely softer.
	EXPECT_EQ(hear({0, 0, 21}).left, 0);
	EXPECT_GT(hear({-5, 0, 0}).right, 2 * hear({-5, 0, 0}).left);
	source->isMuted = true;
	EXPECT_EQ(hear({0, 0, 1}).left, 0);
	source->isMuted = false;
	SetMasterVolume(0);
	EXPECT_EQ(hear({0, 0, 1}).left, 0);
	SetMasterVolume(1);
}

// Ten customers may pay at once, and ten sounds together would be too loud.
TEST_F(SoundTest, OfEqualSoundsAtOnceOnlyTheLoudestPlays) {
	NewObject("Player")->Add<Camera>();
	// The order matters: the sound at 2 must displace the one at 20 that came before it, and the
	// one at 10 must then be refused.
	for (const float distance : {20.f, 2.f, 10.f})
		PlaySoundAt("coins", {0, 0, distance});
	ASSERT_EQ(Sounds::All().playing.size(), 1u);
	EXPECT_EQ(Sounds::All().playing[0].position.z, 2);
	// Another name doesn't compete with the coins, and neither do coins that come 0.1 s later, so
	// all three play together.
	PlaySoundAt("notes", {});
	RunFor(0.1);
	PlaySoundAt("coins", {0, 0, 20});
	EXPECT_EQ(Sounds::All().playing.size(), 3u);
}

TEST_F(SoundTest, OtherMusicIsSofterNearTheMusicOfAShop) {
	const Ref<SceneObject> ear = NewObject("Player"), shop = NewObject("Shop");
	ear->Add<Camera>();
	const Ref<SoundSource> everywhere = NewObject("Music")->Add<SoundSource>(), inside = shop->Add<SoundSource>();
	// Both loop, so they keep their places in the list: the music from everywhere is entry 0, that
	// of the shop is entry 1.
	everywhere->isMusic = inside->isMusic = everywhere->loops = inside->loops = true;
	inside->distance = 20;
	everywhere->Play("farm_day");
	inside->Play("supermarket");
	// Returns the loudness of the music from everywhere, not of the shop's, while the shop moves.
	// It is silent close to the shop, and back at full volume once the shop is out of its range of
	// 20.
	const auto hear = [&](float distance) {
		shop->SetPosition({0, 0, distance});
		return Sounds::All().ToneOf(Sounds::All().playing.at(0)).left;
	};
	EXPECT_EQ(hear(1), 0);
	EXPECT_GT(hear(12), 0.1f);
	EXPECT_EQ(hear(25), 1);
	SwitchMusic(false);
	EXPECT_EQ(Sounds::All().ToneOf(Sounds::All().playing.at(1)).left, 0);
	SwitchMusic(true);
}

// The player switches the sounds off in the settings, or pauses the game.
TEST_F(SoundTest, OnlyMusicPlaysWithSoundsOffOrWhilePaused) {
	const Ref<SoundSource> wheels = NewObject("Trolley")->Add<SoundSource>(), music = NewObject("Music")->Add<SoundSource>();
	wheels->loops = music->loops = music->isMusic = true;
	wheels->Play("trolley");
	music->Play("farm_day");
	// The first value tells whether the wheels are heard, the second whether the music is.
	const auto areHeard = [] { return std::pair(Sounds::All().ToneOf(Sounds::All().playing.at(0)).left > 0, Sounds::All().ToneOf(Sounds::All().playing.at(1)).left > 0); };
	EXPECT_EQ(areHeard(), std::pair(true, true));
	SwitchSounds(false);
	EXPECT_EQ(areHeard(), std::pair(false, true));
	SwitchSounds(true);
	SetTimeScale(0);
	EXPECT_EQ(areHeard(), std::pair(false, true));
	SetTimeScale(1);
}

// With a sound device, sounds are computed in the background while the game goes on.
TEST(Sounds, ASoundThatIsComputedLateStartsAtItsBeginning) {
	// SDL's dummy driver stands in for real hardware. It must be chosen before the audio starts,
	// and the last argument replaces a value that the environment already has.
	setenv("SDL_AUDIODRIVER", "dummy", true);
	World world(PROJECT "/content");
	StartAudio(world, false);
	PlaySoundAt("waves", {});
	const PlayingSound& sound = Sounds::All().playing.at(0);
	// Waits in real time for the background work, for at least a minute before giving up. Game
	// time passes too, but it must not count as played: the position is still 0 when the voice
	// appears.
	for (int frame = 0; frame < 60000 && !sound.voice; frame++) {
		world.Frame(0.001);
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	}
	EXPECT_TRUE(sound.voice);
	EXPECT_EQ(sound.at, 0);
	EndAudio();
}

TEST(Mixer, ALoopBeginsWithoutAClick) {
	const auto recording = std::make_shared<Recording>();
	recording->channels = 1;
	recording->samples.assign(2000, 20000); // in the middle of a wave
	Mixer mixer;
	// The values are the left and right volume, the pitch, and whether it loops.
	mixer.Start(recording, 0, {1, 1, 1, true});
	std::vector<float> samples(4000);
	mixer.Mix(samples.data(), 2000);
	// The constant 20000 is about 0.61 at full volume. Starting there at once would be a jump from
	// silence, so the first sample must be near 0. Index 3998 is the left side of frame 1999, as
	// left and right alternate.
	EXPECT_LT(samples[0], 0.01f);
	EXPECT_GT(samples[3998], 0.5f);
}

// At nightfall, the sounds of the day end while they play.
TEST_F(SoundTest, AmbientSoundsFadeOut) {
	const Ref<SceneObject> sea = Spawn(Template("farm/AmbientSound"));
	sea->Find<SoundSource>()->Play("fountain");
	Sounds::All().StartRecording();
	RunFor(2);
	sea->Deactivate();
	RunFor(2);
	const std::vector<float> heard = Sounds::All().EndRecording();
	const auto loudness = [&](double from) { // in 0.2 seconds
		double sum = 0;
		// Two samples make a frame, so the start is doubled, and two fifths of the sample rate are
		// 0.2 s in stereo. All windows have the same length, so their sums can be compared without
		// dividing.
		for (std::size_t i = std::size_t(from * synth::sampleRate) * 2, end = i + synth::sampleRate * 2 / 5; i < end; i++)
			sum += heard.at(i) * heard.at(i);
		return std::sqrt(sum);
	};
	EXPECT_GT(loudness(2.2), loudness(1.5) / 2);
	EXPECT_GT(loudness(2.6), loudness(1.5) / 8);
	EXPECT_EQ(loudness(3.2), 0);
}

TEST_F(SoundTest, KnowsItsNames) {
	EXPECT_TRUE(SoundName::Exists("mop"));
	EXPECT_TRUE(SoundName::Exists("farm_day"));
	EXPECT_FALSE(SoundName::Exists("nothing"));
}

TEST(Recipes, HaveNoFaultsAndSoundClean) {
	synth::Book book;
	for (const std::string& name : FilesIn(PROJECT "/content/sounds")) {
		std::string text;
		ASSERT_TRUE(ReadFile(PROJECT "/content/sounds/" + name, text));
		book.Read(text);
	}
	// Checks only after all files are read, so that a recipe may refer to one in another file.
	book.Check();
	EXPECT_EQ(book.faults, std::vector<std::string>());
	for (const std::string name : {"tap", "cow1", "treadmill", "cash_register", "man_hello"}) { // one for each way of making sounds
		const synth::Clip clip = synth::Synthesiser(book).Make(name);
		float peak = 0, jump = 0;
		const synth::Samples& samples = clip.channels[0];
		for (std::size_t i = 0; i < samples.size(); i++) {
			// A NaN has to be caught here, since std::max would keep the old peak and hide it.
			ASSERT_TRUE(std::isfinite(samples[i])) << name;
			peak = std::max(peak, std::abs(samples[i]));
		}
		// A loop clicks if its end doesn't meet its beginning, any other sound if it starts or
		// stops far from silence.
		jump = clip.loops ? std::abs(samples.front() - samples.back()) : std::max(std::abs(samples.front()), std::abs(samples.back()));
		EXPECT_GT(peak, 0.05f) << name;
		EXPECT_LT(peak, 0.9f) << name;
		EXPECT_LT(jump, 0.1f) << name;
	}
}

TEST(Recipes, FaultsAreFound) {
	synth::Book book;
	book.Read("sound a\nvoice say=q\nuse b\nwhistle f=1\nsound c copy=d\nmusic m\nform A B\npart A bars=2\nline flute C4:8 | H4:8 | C4:8\n");
	book.Check();
	std::string all;
	for (const std::string& fault : book.faults)
		all += fault + "\n";
	for (const std::string part : {"no mouth q", "no sound b", "whistle", "nothing to copy", "no part B", "3 bars", "H4", "no instrument flute"})
		EXPECT_NE(all.find(part), all.npos) << part << " in\n" << all;
}

TEST(Mixer, PlaysAtItsPitchAndEnds) {
	auto recording = std::make_shared<Recording>();
	// The samples rise by 10 each, so a value in the output reveals which sample was read.
	for (int i = 0; i < 1000; i++)
		recording->samples.push_back(std::int16_t(i * 10));
	Mixer mixer;
	mixer.Start(recording, 0, {0.5f, 0, 2});
	std::vector<float> out(1200);
	mixer.Mix(out.data(), 600);
	// At pitch 2, frame 100 reads sample 200, which is 2000, at half volume. The 1000 samples are
	// used up after 500 frames, so frame 550 is silent.
	EXPECT_NEAR(out[2 * 100], 0.5f * 2000 / 32768, 1e-4f);
	EXPECT_EQ(out[2 * 100 + 1], 0);
	EXPECT_EQ(out[2 * 550], 0);

	const int loop = mixer.Start(recording, 0, {1, 1, 1, true});
	// The fifth buffer begins at frame 2400. Its frame 10 is sample 2410, which wraps round to 410
	// and has the value 4100.
	for (int i = 0; i < 5; i++)
		mixer.Mix(out.data(), 600);
	EXPECT_NEAR(out[2 * 10], 4100.f / 32768, 1e-4f); // 2410 samples after the start
	mixer.Stop(loop);
	for (int i = 0; i < 10; i++)
		mixer.Mix(out.data(), 600);
	EXPECT_EQ(out[0], 0);
}
