#include "engine/audio/Sounds.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <numbers>

constexpr int bufferSize = 1024;   // samples
constexpr double oneMoment = 0.03; // seconds; if PlayOnce() or PlaySoundAt() starts a sound twice within this time, it is heard once

Sounds& Sounds::All() {
	static Sounds all;
	return all;
}

void Sounds::Start(World& world, bool isSilent) {
	world.Join(World::Phase::Layout, [this] { Frame(); });
	library.Read(world.contentFolder + "/sounds");
	if (isSilent || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
		return;
	SDL_AudioSpec wanted{};
	wanted.freq = synth::sampleRate;
	wanted.format = AUDIO_F32SYS;
	wanted.channels = 2;
	wanted.samples = bufferSize;
	wanted.userdata = &mixer;
	wanted.callback = [](void* mixer, Uint8* bytes, int size) {
		static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
	};
	device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
	if (!device) {
		LogInfo("No sound: {0}", SDL_GetError());
		return;
	}
	library.StartMaking();
	SDL_PauseAudioDevice(device, 0);
}

// Pauses or continues the sound device. Before a pause, waits for two more buffers, in which all sounds fade out.
void Sounds::Pause(bool paused) {
	if (!device)
		return;
	mixer.Fade(paused);
	if (paused)
		SDL_Delay(2 * bufferSize * 1000 / synth::sampleRate);
	SDL_PauseAudioDevice(device, paused);
}

void Sounds::End() {
	if (device)
		SDL_CloseAudioDevice(device);
	device = 0;
	library.StopMaking();
	StopWhere([](const PlayingSound&) { return true; });
}

void Sounds::StartRecording() { tape.emplace(); }

std::vector<float> Sounds::EndRecording() {
	for (PlayingSound& sound : playing)
		mixer.Stop(std::exchange(sound.voice, 0));
	return *std::exchange(tape, std::nullopt);
}

void Sounds::Frame() {
	std::erase_if(playing, [this](PlayingSound& sound) { return !Advance(sound); });
	if (!tape)
		return;
	const std::size_t before = tape->size(), count = std::size_t(RealFrameTime() * synth::sampleRate);
	tape->resize(before + 2 * count);
	mixer.Mix(tape->data() + before, int(count));
}

bool Sounds::Has(const std::string& sound) {
	library.Read(World::Current().contentFolder + "/sounds");
	return library.Prepare(sound);
}

static float Loudness(const Mixer::Tone& tone) { return tone.left + tone.right; }

// Starts a sound. If PlayOnce() or PlaySoundAt() has just started the same one, only the louder of the two plays.
void Sounds::Play(PlayingSound sound) {
	if (sound.sound.empty())
		return;
	if (!Has(sound.sound)) {
		LogError("there is no sound {0}", sound.sound);
		return;
	}
	const auto same = std::ranges::find_if(playing, [&](const PlayingSound& other) { return other.sound == sound.sound && other.at < oneMoment && other.IsPlayedOnce() && sound.IsPlayedOnce(); });
	if (same == playing.end())
		playing.push_back(std::move(sound));
	else if (Loudness(ToneOf(sound)) > Loudness(ToneOf(*same)))
		mixer.Stop(std::exchange(*same, std::move(sound)).voice);
}

// Returns how near the player is to a position: 1 within nearDistance, 0 beyond farDistance.
static float Nearness(Vec3 position, float nearDistance, float farDistance) {
	const Ref<Camera> camera = Camera::Current();
	const float distance = camera ? Distance(camera->Object()->WorldPose().position, position) : 0;
	return Clamp01((farDistance - distance) / std::max(farDistance - nearDistance, 0.01f));
}

// Returns how loud a sound at this position is for each ear.
static Mixer::Tone Hear(Vec3 position, float nearDistance, float farDistance) {
	const Ref<Camera> camera = Camera::Current();
	if (!camera)
		return {1, 1};
	const Pose ear = camera->Object()->WorldPose();
	const Vec3 way = ear.rotation.Inverse() * (position - ear.position);
	const float share = Nearness(position, nearDistance, farDistance);
	const float side = -way.x / std::max({way.Length(), nearDistance, 0.01f}); // -x is to the right
	const float angle = (side * 0.7f + 1) * std::numbers::pi_v<float> / 4;
	const float volume = share * share * std::numbers::sqrt2_v<float>;
	return {volume * std::cos(angle), volume * std::sin(angle)};
}

// Returns whether a source can be heard. Sounds that loop, such as wheels, are silent while the game's time stands still.
bool Sounds::IsHeard(const SoundSource* source) const {
	if (!source)
		return areSoundsOn;
	return !source->isMuted && (source->isMusic ? isMusicOn : areSoundsOn && !(source->loops && TimeScale() == 0));
}

// Returns how near the player is to music that plays at some place, 0 to 1. Other music is softer there.
float Sounds::NearbyMusic() const {
	float nearest = 0;
	for (const PlayingSound& sound : playing)
		if (const SoundSource* source = sound.source.Get(); source && source->isMusic && source->distance > 0 && IsHeard(source))
			nearest = std::max(nearest, Nearness(source->Object()->Position(), source->nearDistance, source->distance));
	return nearest;
}

Mixer::Tone Sounds::ToneOf(const PlayingSound& sound) const {
	const SoundSource* source = sound.source.Get();
	Mixer::Tone tone{1, 1};
	if (!source)
		tone = Hear(sound.position, 1.5f, sound.distance);
	else if (source->distance > 0)
		tone = Hear(source->Object()->Position(), source->nearDistance, source->distance);
	else if (source->isMusic)
		tone.left = tone.right = std::sqrt(1 - std::pow(NearbyMusic(), 4.f)); // softer near other music, so that both together are as loud as either alone
	const float volume = !IsHeard(source) ? 0 : masterVolume * sound.volume * (source ? source->volume : 1);
	return {tone.left * volume, tone.right * volume, sound.pitch * (source ? source->pitch : 1), source && source->loops && !sound.isBeside};
}

bool Sounds::Advance(PlayingSound& sound) {
	const SoundSource* source = sound.source.Get();
	const bool loops = source && source->loops && !sound.isBeside;
	if (!sound.isNew)
		sound.at += RealFrameTime() * sound.pitch * (source ? source->pitch : 1);
	sound.isNew = false;
	const bool isMixed = device || tape;
	if (!isMixed && loops)
		return true;

	const std::shared_ptr<const Recording> recording = device ? library.Find(sound.sound) : library.Make(sound.sound);
	if (!recording) {
		sound.isNew = true; // it starts from its beginning once it is computed
		return true;
	}
	if (!loops && sound.at >= recording->Seconds())
		return false;
	if (!isMixed)
		return true;

	const Mixer::Tone tone = ToneOf(sound);
	if (sound.voice)
		mixer.Steer(sound.voice, tone);
	else
		sound.voice = mixer.Start(recording, sound.at, tone, source ? source->fadeSeconds : 0);
	return true;
}

void StartAudio(World& world, bool isSilent) { Sounds::All().Start(world, isSilent); }
void PauseAudio(bool paused) { Sounds::All().Pause(paused); }
void EndAudio() { Sounds::All().End(); }
