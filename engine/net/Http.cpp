/*
 * Runs web requests with libcurl on one background thread. Send queues a Transfer in `sent`; Work
 * hands it to curl, Finish puts it into `done`, and Report copies the outcome into the HttpRequest
 * that `waiting` holds under the same id. The worker knows requests only by id, so a request can
 * disappear while its transfer is still running. StartRequests has to be called once for results
 * to arrive, and EndRequests stops the thread and closes what is still open.
 */
#include "engine/net/Http.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"

#include <algorithm>
#include <curl/curl.h>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

REGISTER(HttpRequest)

namespace {

// The background thread's own data of a request, since the HttpRequest belongs to the main thread.
struct Transfer {
	unsigned long long id = 0;
	std::string address, body, error;
	double timeoutSeconds = 0;
	std::size_t mostBytes = 0;
	bool isHead = false;
	int status = 0;
	CURL* handle = nullptr;
	// Curl writes its message here while the transfer runs, so the buffer has to live as long as
	// the handle.
	char curlError[CURL_ERROR_SIZE] = "";

	// The handle must have left the multi handle by now, which Remove sees to. It is still null if
	// the transfer was never prepared; curl ignores that.
	~Transfer() { curl_easy_cleanup(handle); }
};
using Transfers = std::vector<std::unique_ptr<Transfer>>;

std::size_t TakeBytes(char* bytes, std::size_t, std::size_t count, void* to) {
	Transfer& transfer = *static_cast<Transfer*>(to);
	// The body never exceeds mostBytes, so the subtraction can't wrap around. With a limit of 100
	// and 90 bytes stored, a piece of 10 fits and one of 11 doesn't.
	if (count > transfer.mostBytes - transfer.body.size()) {
		transfer.error = "the answer is longer than " + std::to_string(transfer.mostBytes) + " bytes";
		// Taking fewer bytes than offered makes curl abort the transfer. Finish then keeps the
		// error set here instead of curl's own.
		return 0;
	}
	transfer.body.append(bytes, count);
	return count;
}

void Prepare(Transfer& transfer) {
	CURL* handle = transfer.handle = curl_easy_init();
	curl_easy_setopt(handle, CURLOPT_URL, transfer.address.c_str());
	curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
	curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
	curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
	curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
	curl_easy_setopt(handle, CURLOPT_NOBODY, long(transfer.isHead));
	// Curl takes 0 as no time limit, so the least is 1 ms. The most, 1e9 ms, still fits a long of
	// 32 bits.
	curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(std::clamp(transfer.timeoutSeconds, 0.001, 1e6) * 1000));
	curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
	curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // lets the game end without waiting for a name server
	// An empty string offers every compression that curl was built with, and curl unpacks the
	// answer. TakeBytes therefore counts unpacked bytes.
	curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
	curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer.curlError);
	curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBytes);
	// Curl keeps this address, so a Transfer must not move. The unique_ptr in the lists allows
	// them to grow and swap without moving it.
	curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
	curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
}

// Runs all requests on one other thread. Report() hands over their results at the beginning of a frame.
class Requests {
public:
	Shared<HttpRequest> Send(const std::string& address, double timeoutSeconds, std::size_t mostBytes, bool isHead) {
		const Shared<HttpRequest> request = New<HttpRequest>();
		request->id = ++lastId;
		// A plain pointer, which doesn't keep the request alive. The destructor of HttpRequest
		// takes it out through Cancel.
		waiting[lastId] = &*request;

		auto transfer = std::make_unique<Transfer>();
		transfer->id = lastId;
		transfer->address = address;
		transfer->timeoutSeconds = timeoutSeconds;
		transfer->mostBytes = mostBytes;
		transfer->isHead = isHead;
		// The thread starts with the first request, and again with the first one after End. The
		// multi handle has to exist before Work runs.
		if (!thread.joinable()) {
			curl_global_init(CURL_GLOBAL_DEFAULT);
			multi = curl_multi_init();
			thread = std::thread(&Requests::Work, this);
		}
		const std::lock_guard guard(lock);
		sent.push_back(std::move(transfer));
		curl_multi_wakeup(multi);
		return request;
	}

	void Cancel(unsigned long long id) {
		// Nothing is waiting under this id if the result was already reported, so the worker
		// needn't hear of it.
		if (waiting.erase(id) == 0)
			return;
		const std::lock_guard guard(lock);
		cancelled.push_back(id);
		curl_multi_wakeup(multi);
	}

	void Report() {
		Transfers reported;
		{
			const std::lock_guard guard(lock);
			// Swapping keeps the lock short; the worker can go on while the results are handed
			// out.
			reported.swap(done);
		}
		for (const std::unique_ptr<Transfer>& transfer : reported) {
			const auto request = waiting.find(transfer->id);
			// Cancelled after the transfer had finished, but before this report.
			if (request == waiting.end())
				continue;
			request->second->isOver = true;
			// Any complete answer counts, even one with status 404; callers have to look at the
			// status themselves.
			request->second->hasAnswer = transfer->error.empty();
			request->second->status = transfer->status;
			request->second->error = transfer->error;
			if (transfer->error.empty())
				request->second->body = std::move(transfer->body);
			waiting.erase(request);
		}
	}

	void End() {
		if (!thread.joinable())
			return;
		{
			const std::lock_guard guard(lock);
			isEnding = true;
			curl_multi_wakeup(multi);
		}
		// Must happen without the lock, which Work needs in order to see isEnding. After it, this
		// thread has the lists to itself.
		thread.join();
		for (const auto& [id, request] : waiting) {
			request->isOver = true;
			request->error = "the game ended";
		}
		waiting.clear();
		sent.clear();
		done.clear();
		cancelled.clear();
		curl_multi_cleanup(multi);
		isEnding = false;
	}

	~Requests() { End(); }

private:
	void Work() {
		Transfers running;
		while (true) {
			{
				const std::lock_guard guard(lock);
				if (isEnding)
					break;
				// New transfers go first, so that one sent and cancelled since the last round is
				// already in `running` when its id is looked up.
				for (std::unique_ptr<Transfer>& transfer : sent) {
					Prepare(*transfer);
					curl_multi_add_handle(multi, transfer->handle);
					running.push_back(std::move(transfer));
				}
				sent.clear();
				for (const unsigned long long id : cancelled)
					Remove(running, id);
				cancelled.clear();
			}
			int count = 0;
			curl_multi_perform(multi, &count);
			while (const CURLMsg* message = curl_multi_info_read(multi, &count))
				if (message->msg == CURLMSG_DONE)
					Finish(running, message->easy_handle, message->data.result);
			// Sleeps until there is network activity, a wakeup or a second has passed. A wakeup
			// that comes before the call isn't lost: it makes the poll return at once.
			curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
		}
		while (!running.empty())
			Remove(running, running.back()->id);
	}

	std::unique_ptr<Transfer> Remove(Transfers& running, unsigned long long id) {
		const auto found = std::find_if(running.begin(), running.end(), [&](const auto& transfer) { return transfer->id == id; });
		if (found == running.end())
			return nullptr;
		std::unique_ptr<Transfer> transfer = std::move(*found);
		running.erase(found);
		// Curl wants a handle taken out of the multi handle before it is cleaned up, which happens
		// when the caller drops the result.
		curl_multi_remove_handle(multi, transfer->handle);
		return transfer;
	}

	void Finish(Transfers& running, CURL* handle, CURLcode result) {
		Transfer* transfer = nullptr;
		long status = 0;
		curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
		curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
		// Set even on failure, so a request without an answer can still have a status, such as
		// when the body was too long.
		transfer->status = int(status);
		if (result != CURLE_OK && transfer->error.empty())
			transfer->error = *transfer->curlError ? transfer->curlError : curl_easy_strerror(result);
		std::unique_ptr<Transfer> finished = Remove(running, transfer->id);
		const std::lock_guard guard(lock);
		done.push_back(std::move(finished));
	}

	// Counts up before use, so the first id is 1, and 0 marks a request that was never sent.
	unsigned long long lastId = 0;
	std::map<unsigned long long, HttpRequest*> waiting; // used on the main thread only
	CURLM* multi = nullptr;
	std::thread thread;

	std::mutex lock; // guards all members below
	Transfers sent, done;
	std::vector<unsigned long long> cancelled;
	bool isEnding = false;
};

Requests requests;

} // namespace

void HttpRequest::Cancel() {
	// Does nothing once the request is over, so a finished result isn't overwritten when the
	// destructor calls this.
	if (!isOver && id) {
		requests.Cancel(id);
		isOver = true;
		error = "cancelled";
	}
}

HttpRequest::~HttpRequest() { Cancel(); }

Shared<HttpRequest> HttpGet(const std::string& address, double timeoutSeconds, std::size_t mostBytes) {
	return requests.Send(address, timeoutSeconds, mostBytes, false);
}

Shared<HttpRequest> HttpHead(const std::string& address, double timeoutSeconds) {
	return requests.Send(address, timeoutSeconds, 0, true);
}

void StartRequests(World& world) {
	world.Join(World::Phase::Input, [] { requests.Report(); });
}

void EndRequests() { requests.End(); }
