/*
 * Checks when the sound controller plays music, taps and the sounds of the world. Both tests start
 * the audio before they create the controller and its sources, and then ask the sources whether
 * they are playing.
 */
#include "engine/Rooms.h"
#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Widgets.h"
#include "game/shell/SoundController.h"
#include "tests/WorldTest.h"

#include <filesystem>
#include <unistd.h>

// One switch is for music, and one for all other sounds. Only the value 1 means on.
TEST_F(WorldTest, SoundSwitches) {
	const std::string folder = std::filesystem::temp_directory_path() / Format("sound-{0}", getpid());
	SetDataFolder(folder);
	StartAudio(world, true);
	const Ref<SoundController> controller = NewObject("Sounds")->Add<SoundController>();
	const auto addSource = [] {
		const Ref<SoundSource> source = NewObject("Source")->Add<SoundSource>();
		source->sound = {"farm_day"};
		return source;
	};
	controller->bgMusicPlayer = addSource();
	controller->interactionSoundPlayer = addSource();
	controller->inGameSoundSource = addSource();

	// The music gets 1, -4 and 0. So it starts in the first round and must be silent in the
	// second, where neither value is 1, though the 5 is stored as it is.
	for (const int sound : {0, 5, 1}) {
		controller->OnSoundChanged(sound);
		controller->OnMusicChanged(1 - sound);
		controller->OnPlayInteractionSound({"tap"});
		controller->PlayInGameSound({"door_open"});
		// An empty sound must leave the one before it playing.
		controller->PlayInGameSound({});
		EXPECT_EQ(controller->interactionSoundPlayer->IsPlaying(), sound == 1);
		EXPECT_EQ(controller->inGameSoundSource->IsPlaying(), sound == 1);
		EXPECT_EQ(controller->bgMusicPlayer->IsPlaying(), sound == 0);
		EXPECT_EQ(GetPreference("Sound", -1), sound);
	}
	EndAudio();
	std::filesystem::remove_all(folder);
}

// A button that already plays its own sound, such as opening a box, adds no tap sound.
TEST_F(WorldTest, EachPressIsHeard) {
	StartAudio(world, true);
	const Ref<SoundController> controller = NewObject("Sounds")->Add<SoundController>();
	const Ref<SoundSource> touches = controller->interactionSoundPlayer = NewObject("Touches")->Add<SoundSource>();
	controller->inGameSoundSource = NewObject("World")->Add<SoundSource>();
	controller->isSoundOn = true;
	world.Frame(0.04);
	// The sound comes before the click in the same frame, so the tap is left out. One frame later,
	// the same click is heard.
	controller->PlayInGameSound({"box_open"});
	onClick.Raise();
	EXPECT_FALSE(touches->IsPlaying());
	world.Frame(0.04);
	onClick.Raise();
	EXPECT_TRUE(touches->IsPlaying());
	EndAudio();
}
