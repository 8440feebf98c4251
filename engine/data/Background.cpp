/*
 * Runs jobs one after another on a single thread and calls their callbacks later, on the thread
 * that calls Report(), which StartBackground() makes part of the input phase. A job moves from
 * `waiting` to the worker and then to `done`, and one mutex guards both queues and both flags.
 * EndBackground() lets the worker empty its queue before it delivers the last callbacks.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

// Runs jobs on one other thread, in the order in which they were added, so that the last of several writes to a file stays.
class BackgroundWork {
public:
	// Destroying a thread that is still joinable would end the program.
	~BackgroundWork() { Finish(); }

	void Add(std::function<void()> work, std::function<void()> whenDone) {
		const std::lock_guard guard(lock);
		waiting.push_back({std::move(work), std::move(whenDone), {}});
		// The first job starts the thread, and so does the first one after Finish(), since a
		// joined thread isn't joinable.
		if (!thread.joinable())
			thread = std::thread(&BackgroundWork::Work, this);
		change.notify_all();
	}

	void WaitForAll() {
		std::unique_lock guard(lock);
		// An empty queue isn't enough, because the running job has already left it. The callbacks
		// may still be due when this returns.
		change.wait(guard, [&] { return waiting.empty() && !isWorking; });
	}

	void Report() {
		std::deque<Job> reported;
		{
			const std::lock_guard guard(lock);
			// The swap lets the callbacks run without the lock, so that they can add jobs
			// themselves.
			reported.swap(done);
		}
		for (Job& job : reported)
			try {
				// A job that threw is logged, and its `whenDone` isn't called.
				if (job.failure)
					std::rethrow_exception(job.failure);
				if (job.whenDone)
					job.whenDone();
			} catch (...) {
				LogFailure("work in the background");
			}
	}

	void Finish() {
		{
			const std::lock_guard guard(lock);
			isEnding = true;
			change.notify_all();
		}
		if (thread.joinable())
			thread.join();
		isEnding = false;
	}

private:
	struct Job {
		std::function<void()> work, whenDone;
		std::exception_ptr failure;
	};

	void Work() {
		std::unique_lock guard(lock);
		while (true) {
			change.wait(guard, [&] { return isEnding || !waiting.empty(); });
			// Ending alone doesn't stop the loop: with three jobs waiting, it runs all three
			// first.
			if (waiting.empty())
				return;
			Job job = std::move(waiting.front());
			waiting.pop_front();
			isWorking = true;
			guard.unlock();
			try {
				job.work();
			} catch (...) {
				job.failure = std::current_exception();
			}
			guard.lock();
			isWorking = false;
			done.push_back(std::move(job));
			change.notify_all();
		}
	}

	std::mutex lock;
	std::condition_variable change;
	std::deque<Job> waiting, done;
	std::thread thread;
	bool isWorking = false, isEnding = false;
};

static BackgroundWork background;

void InBackground(std::function<void()> work, std::function<void()> whenDone) {
	background.Add(std::move(work), std::move(whenDone));
}

void StartBackground(World& world) {
	world.Join(World::Phase::Input, [] { background.Report(); });
}

void WaitForBackground() {
	background.WaitForAll();
}

void EndBackground() {
	background.Finish();
	background.Report();
}
