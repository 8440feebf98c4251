/*
 * Keeps the recipe book and computes recordings from it, on background threads or at once.
 * Prepare() puts a name in the queue, Work() takes names from its front, and Find() fetches the
 * result or moves the name forward. The lock guards the recordings and the queue, but not the
 * book: threads read that freely, so it may change only while none of them runs.
 */
#include "engine/audio/SoundLibrary.h"

#include "engine/audio/Synthesiser.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <algorithm>
#include <cmath>

void SoundLibrary::Read(const std::string& newFolder) {
	// Makes repeated calls cheap; Sounds::Has() calls this each time.
	if (folder == newFolder)
		return;
	// The threads read the book without the lock, so they must have ended before it is replaced.
	StopMaking();
	folder = newFolder;
	book = {};
	recordings.clear();
	for (const std::string& name : FilesIn(folder)) {
		std::string text;
		ReadFile(folder + "/" + name, text);
		book.Read(text);
	}
	book.Check();
	for (const std::string& fault : book.faults)
		LogError("sounds: {0}", fault);
}

static std::shared_ptr<const Recording> InShort(const synth::Clip& clip) {
	auto recording = std::make_shared<Recording>();
	recording->channels = int(clip.channels.size());
	// Takes the length from the first channel, so the others need at least as many samples.
	// Clamping keeps loud samples from overflowing 16 bits: 1.5 becomes 32767.
	for (std::size_t i = 0; i < clip.channels[0].size(); i++)
		for (const synth::Samples& channel : clip.channels)
			recording->samples.push_back(std::int16_t(std::lround(std::clamp(channel[i], -1.f, 1.f) * 32767)));
	return recording;
}

bool SoundLibrary::Prepare(const std::string& name) {
	if (!book.Has(name))
		return false;
	const std::lock_guard guard(lock);
	// The empty entry marks the name as requested, so it is queued once however often it is
	// prepared.
	if (recordings.try_emplace(name).second) {
		waiting.insert(book.tunes.contains(name) ? waiting.end() : waiting.begin(), name); // tunes last, since they take longest
		change.notify_one();
	}
	return true;
}

void SoundLibrary::StartMaking() {
	if (!threads.empty() || !book.faults.empty())
		return;
	// 6 processors give 3 threads; if the number is unknown, it is 0 and one thread starts.
	const unsigned count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u); // the game needs the other processors
	for (unsigned i = 0; i < count; i++)
		threads.emplace_back(&SoundLibrary::Work, this);
}

void SoundLibrary::StopMaking() {
	{
		const std::lock_guard guard(lock);
		isEnding = true;
		change.notify_all();
	}
	// Joined without the lock, since Work() needs it to wake up and end. A sound being computed is
	// finished first.
	for (std::thread& thread : threads)
		thread.join();
	threads.clear();
	// Removes the empty entries of sounds not yet begun, or Prepare() would never queue them
	// again.
	for (const std::string& name : waiting)
		recordings.erase(name);
	waiting.clear();
	isEnding = false;
}

void SoundLibrary::Work() {
	std::unique_lock guard(lock);
	while (true) {
		change.wait(guard, [&] { return isEnding || !waiting.empty(); });
		if (isEnding)
			return;
		const std::string name = waiting.front();
		waiting.pop_front();
		// Computing takes long, and holding the lock meanwhile would block Find() and Prepare().
		guard.unlock();
		std::shared_ptr<const Recording> recording = InShort(synth::Synthesiser(book).Make(name));
		guard.lock();
		recordings[name] = recording;
	}
}

std::shared_ptr<const Recording> SoundLibrary::Find(const std::string& name) {
	const std::lock_guard guard(lock);
	if (const auto found = recordings.find(name); found != recordings.end() && found->second)
		return found->second;
	const auto place = std::find(waiting.begin(), waiting.end(), name);
	if (place != waiting.end())
		std::rotate(waiting.begin(), place, place + 1);
	return nullptr;
}

std::shared_ptr<const Recording> SoundLibrary::Make(const std::string& name) {
	if (const std::shared_ptr<const Recording> found = Find(name))
		return found;
	// Runs on the caller's thread, which waits for the result, but without the lock, so that
	// others can go on.
	std::shared_ptr<const Recording> recording = InShort(synth::Synthesiser(book).Make(name));
	const std::lock_guard guard(lock);
	return recordings[name] = recording;
}
